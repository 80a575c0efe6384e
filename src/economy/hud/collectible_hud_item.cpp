/*
 * Flies one icon from a start place to a counter as a single sequence: wait, pop up, drift along a
 * random curved way, then go straight to the target. Play makes the random choices first and
 * derives each leg's time from its length and speed. Then it queues the steps, with the two
 * callbacks among them, so killing the flight drops whichever has not run yet.
 */
#include "economy/hud/collectible_hud_item.h"

#include <algorithm>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"

namespace UI {

using Engine::Vec2;
using Engine::Vec3;

DATA_ASSET(CollectibleHudItemData)
COMPONENT(CollectibleHudItem)

namespace {

/// From one place on, a little aside, to where all items gather before they fly off.
std::vector<Vec3> FirstWay(const CollectibleHudItemData& data, Vec2 from) {
  auto& chance = Engine::Random::Shared();
  const float dx = chance.Range(data.FirstMoveXPosition.x, data.FirstMoveXPosition.y);
  const float dy = chance.Range(data.FirstMoveYPosition.x, data.FirstMoveYPosition.y);
  std::vector<Vec3> way;
  // The start is not part of the way, so LengthOf gets it separately. With dx -2, dy -1 and a
  // straight curve the points from the origin are (-0.5, -0.25), (-1, -0.5), (-1.5, -0.75), (-2,
  // -1).
  for (const float t : {0.25f, 0.5f, 0.75f, 1.0f})
    way.push_back({from.x + t * dx, from.y + dy * data.FirstMoveYCurve.At(t), 0});
  return way;
}

float LengthOf(const std::vector<Vec3>& way, Vec2 from) {
  float length = 0;
  for (const Vec3& next : way) {
    length += (Vec2{next.x, next.y} - from).Length();
    from = {next.x, next.y};
  }
  return length;
}

}  // namespace

void CollectibleHudItem::Play(const CollectibleHudItemData& data, Vec2 from, Vec2 to, float delay,
                              std::function<void()> arrived, std::function<void()> ended) {
  flight.Kill();
  Self().SetPosition({from.x, from.y, 0});
  if (animator) animator->Play("Play", {.loop = true});
  float endPause = 0;
  for (const auto* particles : Self().AllInChildren<Engine::ParticleEmitter>())
    endPause = std::max(endPause, particles->TotalTime());

  const float scaleTime = Engine::Random::Shared().Range(data.ScaleTime.x, data.ScaleTime.y);
  const std::vector<Vec3> way = FirstWay(data, from);
  // The lower bound on the speed avoids dividing by zero.
  const float firstSeconds = LengthOf(way, from) / std::max(data.FirstMoveSpeed, 0.01f);
  const Vec2 gathered{way.back().x, way.back().y};
  const float secondSeconds = (to - gathered).Length() / std::max(data.SecondMoveSpeed, 0.01f);

  image->SetEnabled(true);
  Engine::Sequence steps;
  if (delay > 0) steps.Wait(delay);
  steps.Append(Engine::ScaleTo(Self(), 1, scaleTime).From(0).SetEase(data.ScaleEase));
  steps.Join(Engine::FadeTo(*image, 1, scaleTime).From(0));
  steps.Append(Engine::MoveAlong(Self(), way, firstSeconds).SetEase(data.FirstMoveEase));
  steps.Append(Engine::MoveTo(Self(), {to.x, to.y, 0}, secondSeconds).SetEase(data.SecondMoveEase));
  steps.Call([this, arrived = std::move(arrived)] {
    // Only the image goes at arrival; the object stays on for the longest particle time, so trails
    // can finish before `ended`.
    image->SetEnabled(false);
    arrived();
  });
  if (endPause > 0) steps.Wait(endPause);
  steps.Call(std::move(ended));
  steps.SetOwner(*this);
  flight = steps;
}

}  // namespace UI
