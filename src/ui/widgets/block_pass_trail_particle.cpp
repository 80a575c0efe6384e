/*
 * Sends a particle emitter along a path between two places in the world and calls back when it is
 * done. The emitter is placed and started first; then both places are turned into its parent's
 * space, where path and duration are worked out. The tween kept in `flight` tells whether one is
 * under way.
 */
#include "ui/widgets/block_pass_trail_particle.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(BlockPassTrailParticle)

void BlockPassTrailParticle::PlayBlockPassTrailParticle(Engine::Vec2 from, Engine::Vec2 to,
                                                        std::function<void()> onComplete) {
  // Short flights are a little faster than long ones.
  constexpr float Softness = 125, Rest = 0.25f;
  // A call refused here drops its `onComplete` without calling it.
  if (IsPlaying()) return Engine::Log::Warning("Block Pass Trail Particle is already playing");
  Engine::Object& trail = blockPassTrailParticle->Self();
  const bool wasActive = trail.IsActive();
  trail.SetActive(false);
  trail.SetPosition(from);
  trail.SetActive(true);
  blockPassTrailParticle->Play();

  // The way is measured as screens are, whatever the canvas measures in the world.
  if (const Engine::Object* around = trail.Parent()) {
    const Engine::Transform2D toCanvas = around->ToWorld().Inverse();
    from = toCanvas.Apply(from);
    to = toCanvas.Apply(to);
  }
  const Engine::Vec2 beside = to - Engine::Vec2{xDistFromBar, yDistFromBar};
  // With the default distances, a flight from (0, 0) to (500, 300) goes through (0, -75), (430,
  // 400) and (430, 300) to (500, 300).
  const std::vector<Engine::Vec3> path{from - Engine::Vec2{0, yDownFromInit},
                                       beside + Engine::Vec2{0, yMiddleFromCenter}, beside, to};
  const float way = (to - from).Length(), softened = way + Softness;
  // Until the cap is reached this comes to `way / speed`: 375 units at 1500 take 0.25 s. Beyond
  // that the time creeps towards the cap without reaching it: 2875 units take 2875 / 3000, about
  // 0.96 s. `Softness` also keeps the divisor above zero when both places are the same.
  const float seconds = way / softened * std::min(durationCap, softened / speed);
  Engine::Sequence all;
  all.Append(Engine::MoveAlong(trail, path, seconds, {.local = true, .facing = true})).Wait(Rest).SetOwner(*this);
  all.OnComplete([this, wasActive, onComplete = std::move(onComplete)] {
    blockPassTrailParticle->Stop();
    // Back to what it was before the flight, so a trail that was hidden is hidden again before the
    // caller hears of the end.
    blockPassTrailParticle->Self().SetActive(wasActive);
    if (onComplete) onComplete();
  });
  flight = all;
}

}  // namespace UI
