/*
 * Plays one intro as a single awaited sequence: a large object grows on the darkened screen, then
 * flies to its target while text and darkness fade. Both Play methods hand a Style to Fly, which
 * blocks input, lets a Flight reset the shared objects, and then waits for what MakeSequence
 * builds. The Flight's destructor restores the end state, so finishing and being stopped midway
 * leave the same picture.
 */
#include "level/gameplay/level_intro_animator.h"

#include <cstdio>

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "ui/frame/input_block.h"

namespace UI {

RECORD(LevelIntroAnimator)
COMPONENT(ExtraLifeAnimator)
COMPONENT(DailyChallengeTimeAnimator)

using Engine::Ease;
using Engine::Vec2;

namespace {

// Departure comes out at 0.85 s. The flight takes 1 s more, so the whole sequence lasts 1.85 s.
constexpr float Appearing = 0.7f, Pause = 0.15f, Departure = Appearing + Pause;
constexpr float DarkAlpha = 0.69f;

/// It stays where it is seen.
void MovePivot(Engine::Object& object, Vec2 to) {
  // Measured afresh at each call: once before the pivot changes and once after. The difference is
  // added to the position and cancels the jump.
  const auto middle = [&] { return object.ToWorld().Apply(object.LocalRect().Center()); };
  const Vec2 before = middle();
  object.SetPivot(to);
  object.SetPosition(object.Position() + Engine::Vec3(before - middle()));
}

/// As it is seen, whatever scale it has of its own.
float SeenWidth(const Engine::Object& object) {
  // The parent's transform is used because the object's own scale may be zero, as Prepare leaves
  // the target. Its own transform would then give no width to work with.
  return object.Parent()->ToWorld().ApplyDirection({object.Size().x, 0}).Length();
}

}  // namespace

/// One flight from its beginning to its end, whatever ends it.
class LevelIntroAnimator::Flight {
 public:
  // An earlier flight leaves the alphas at 0 and the large object scaled down at the target, so
  // alphas, pivot and place are set again here.
  explicit Flight(LevelIntroAnimator& of) : animator(of) {
    of.Self().SetActive(true);
    of.commonBlackoutBg->color.a = DarkAlpha;
    of.caption->color.a = of.countText->color.a = 1;
    Engine::Object& giant = *of.middleGiant;
    giant.SetActive(true);
    giant.SetPivot({0.5f, 0.5f});
    giant.SetAnchoredPosition({0, 0});
  }
  // The sequence is killed first so that no tween writes after the reset. The target gets its full
  // scale even if its own growth never began.
  ~Flight() {
    sequence.Kill();
    if (!animator) return;
    animator->Target().SetLocalScale({1, 1, 1});
    animator->Self().SetActive(false);
  }
  Flight(const Flight&) = delete;
  Flight& operator=(const Flight&) = delete;

  Engine::Sequence sequence;

 private:
  Engine::Ref<LevelIntroAnimator> animator;
};

// Style is taken by value, so it lives as long as the suspended coroutine. The block is declared
// before the flight and therefore released after it, once the screen is restored.
Engine::Task<> LevelIntroAnimator::Fly(Style style) {
  const InputBlock block(style.blockId);
  Flight flight(*this);
  flight.sequence = MakeSequence(style);
  co_await flight.sequence;
}

Engine::Sequence LevelIntroAnimator::MakeSequence(const Style& style) const {
  Engine::Object &giant = *middleGiant, &burst = burstParticle->Self(), &words = caption->Self();
  // A target seen 80 wide and a large object seen 400 wide give 0.2.
  const float finalScale = SeenWidth(*target) / SeenWidth(giant);
  const Vec2 from = Vec2(giant.Position()), to = Vec2(target->Position());
  // The path bends through a point halfway across and half a unit above the start. Both ends are
  // read before the pivot moves, so they belong to the object's middle.
  const Vec2 between{(from.x + to.x) / 2, from.y + 0.5f};
  if (style.growsUpwards) MovePivot(giant, {0.5f, 0});

  Engine::Sequence all;
  all.Insert(0, Engine::AnchorTo(words, {Engine::Same, 440}, 0.5f).From({0, 95}).SetEase(Ease::OutBack));
  all.Insert(0, Engine::FadeTo(*caption, 1, 0.25f).From(0.27f).SetEase(Ease::InBack));
  all.Insert(0, Engine::ScaleTo(giant, 1, 0.5f).From(0).SetEase(style.grow));
  all.Insert(0, Engine::ScaleTo(burst, 0.6f, Appearing).From(0).SetEase(style.grow));
  all.InsertCall(0, [particle = burstParticle] { particle->Play(); });
  // The path was worked out for the middle, so the pivot has to be back there when the flight
  // departs.
  if (style.growsUpwards) all.InsertCall(Departure, [&giant] { MovePivot(giant, {0.5f, 0.5f}); });

  all.Insert(Departure, Engine::MoveAlong(giant, {between, to}, 1).SetEase(Ease::InOutSine));
  all.Insert(Departure, Engine::ScaleTo(giant, finalScale, 0.8f).SetEase(Ease::InOutSine));
  all.Insert(Departure, Engine::FadeTo(*countText, 0, 0.4f).SetEase(Ease::Linear));
  all.Insert(Departure + 0.1f, Engine::ScaleTo(burst, 0, 0.4f).SetEase(Ease::InBack));
  all.Insert(Departure, Engine::FadeTo(*caption, 0, 0.4f).SetEase(Ease::InBack));
  all.Insert(Departure, Engine::FadeTo(*commonBlackoutBg, 0, 0.4f).SetEase(Ease::Linear));
  all.Insert(Departure, Engine::AnchorTo(words, {Engine::Same, 640}, 0.4f).SetEase(Ease::InBack));
  if (style.targetGrows)
    all.Insert(Departure + 0.6f, Engine::ScaleTo(*target, 1, 0.3f).From(0).SetEase(Ease::InOutSine));
  return all;
}

Engine::Task<> ExtraLifeAnimator::Play() {
  return Fly({.blockId = "extra_life_screen", .grow = Ease::OutQuart, .growsUpwards = true, .targetGrows = true});
}

Engine::Task<> DailyChallengeTimeAnimator::Play(int timeLimitSeconds) {
  char text[16];
  // 90 seconds give "01:30".
  std::snprintf(text, sizeof text, "%02d:%02d", timeLimitSeconds / 60 % 60, timeLimitSeconds % 60);
  countText->SetText(text);
  return Fly({.blockId = "sand_clock_animation"});
}

}  // namespace UI
