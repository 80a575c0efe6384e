/*
 * Lets pictures of what was earned hop into a floating button, one shortly after the other, while
 * its number and bar change. ClassicProgressAnimation starts the pieces and counts those still
 * under way; each piece reports its end through OnComplete, and the last one completes the whole
 * animation. Stopping hides the pieces without reporting an arrival.
 */
#include "menu/classic/classic_progress_animation.h"

#include <algorithm>

#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(FlyingItemAnimation)
COMPONENT(ClassicProgressAnimation)

// One piece

void FlyingItemAnimation::SetPicture(Engine::SpriteRef to) {
  // Without a picture the item keeps the sprite it has.
  if (to) item->SetSprite(to);
}

Engine::Tween FlyingItemAnimation::Hop(float to, float seconds) {
  Engine::Sequence hop;
  hop.Append(JumpTo(item->Self(), {to, 0, 0}, maxAnimHeightDistance, seconds).SetEase(Engine::Ease::InOutSine));
  // Two loops of half the time each: the item grows to 1.25 and is back at its own size when it
  // lands.
  hop.Join(ScaleTo(item->Self(), 1.25f, seconds / 2).SetLoops(2, Engine::Loop::Yoyo));
  return hop;
}

void FlyingItemAnimation::AnimateWithParams(const std::vector<float>& parameters) {
  // Ends a run that is still going, so that two sequences never move the same item.
  Stop();
  const float start = side == FloatingButtonSide::Left ? startHorizontalDistance : -startHorizontalDistance;
  // For a duration of 1 second the first hop takes 0.4, the rest 0.1 and the last hop the
  // remaining 0.5, so the three add up to the whole.
  const float first = 0.4f * AnimDuration(), rest = 0.1f * AnimDuration();
  item->Self().SetLocalPosition({start, 0, 0});
  item->Self().SetActive(true);
  Engine::Sequence steps;
  if (!parameters.empty()) steps.Wait(parameters[0]);
  steps.Append(Hop(start / 2, first)).Join(FadeTo(*item, 1, first).SetEase(Engine::Ease::OutBack));
  steps.Wait(rest).Append(Hop(0, AnimDuration() - first - rest));
  steps.Call([this] {
    reachParticle->Play();
    // The item is hidden and back at its normal scale before anybody hears of the end, so a
    // listener may start it again at once.
    Reset();
    SendComplete();
  });
  steps.SetOwner(*this);
  sequence = steps;
}

void FlyingItemAnimation::Stop() {
  sequence.Kill();
  Reset();
}

void FlyingItemAnimation::Reset() {
  item->color.a = 0;
  item->Self().SetLocalScale({1, 1, 1});
  item->Self().SetActive(false);
}

// All of them

void ClassicProgressAnimation::OnCreate() {
  for (const auto& animation : progressAnimations)
    Listen(animation->OnComplete, &ClassicProgressAnimation::OnItemArrived);
}

void ClassicProgressAnimation::PlayAnimation(Data data, std::function<void()> onComplete) {
  constexpr float BetweenTwo = 0.15f;
  AFloatingButtonCustomAnimation::PlayAnimation(data, std::move(onComplete));
  // The cast is to a reference, so data of another type throws std::bad_cast.
  const auto& earned = dynamic_cast<const FloatingProgressAnimData&>(*data);
  if (progressBar) progressBar->Fill();
  floatingButtonDiffText->UpdateDiffText(earned.ProgressAmount, earned.HasMultiplier);
  progressAnimationAmount =
      std::clamp(earned.ProgressParticleAmount, 1, static_cast<int>(progressAnimations.size()));
  for (int i = 0; i < progressAnimationAmount; ++i) {
    FlyingItemAnimation& item = *progressAnimations[static_cast<std::size_t>(i)];
    item.SetPicture(earned.Picture);
    // The pieces start at 0, 0.15, 0.3 seconds and so on.
    item.AnimateWithParams({BetweenTwo * static_cast<float>(i)});
  }
}

void ClassicProgressAnimation::OnItemArrived() {
  if (--progressAnimationAmount == 0) SendComplete();
}

void ClassicProgressAnimation::Stop() {
  for (const auto& animation : progressAnimations)
    if (animation) animation->Stop();
  AFloatingButtonCustomAnimation::Stop();
}

}  // namespace UI
