/*
 * Repeats a button's animation and the wiggle of its badge until Rewind or disabling ends the
 * routine. Play starts the routine once, and `isPlaying` keeps a second call from starting
 * another. The badge guards its own tween, so it can also be switched on and off by itself.
 */
#include "ui/widgets/floating_button_content_animator.h"

#include "engine/data/register.h"
#include "ui/widgets/custom_animation.h"

namespace UI {

COMPONENT(NotificationMarker)
COMPONENT(FloatingButtonContentAnimator)

// The badge

void NotificationMarker::SetState(bool isActive) {
  Stop();
  Self().SetActive(isActive);
}

void NotificationMarker::Play() {
  if (!Self().IsActive()) return;
  Stop();
  const auto turn = [this](float to) {
    return Engine::RotateTo(Self(), to, duration).SetEase(Engine::Ease::InOutSine);
  };
  Engine::Sequence steps;
  steps.Append(turn(rotationAngle));
  // Starting from +15 degrees, four yoyo swings go to -15, back, to -15 and back again; the last
  // turn then brings the badge upright.
  steps.Append(turn(-rotationAngle).SetLoops(loopCount, Engine::Loop::Yoyo));
  steps.Append(turn(0));
  steps.SetEase(Engine::Ease::OutSine);
  wiggle = steps;
}

void NotificationMarker::Stop() {
  wiggle.Kill();
  // Killing the tween alone could leave the badge tilted.
  Self().SetRotation(0);
}

// The button

void FloatingButtonContentAnimator::OnCreate() {
  if (animation) animation->Initialize();
}

void FloatingButtonContentAnimator::OnDisable() {
  Rewind();
  if (notificationMarker) notificationMarker->Stop();
}

void FloatingButtonContentAnimator::Play(float overrideDelay) {
  if (!IsRunning() || isPlaying) return;
  // The given delay is kept, so later calls without one use it too.
  if (overrideDelay >= 0) animationInitialDelay = overrideDelay;
  isPlaying = true;
  loop = StartRoutine(Loop());
}

Engine::Task<> FloatingButtonContentAnimator::Loop() {
  // With the default of 0.25 the first round starts after 1.75 seconds.
  co_await Engine::Seconds(animationInitialDelay + 1.5f);
  while (true) {
    if (animation) {
      // The animation gets the same length as the wait below, so one run fills one round.
      animation->SetAnimDuration(LoopWaitDuration());
      InstantPlay();
    }
    if (notificationMarker) notificationMarker->Play();
    co_await Engine::Seconds(LoopWaitDuration());
  }
}

void FloatingButtonContentAnimator::Rewind() {
  // Clears the flag and asks for its old value in one go; if nothing was playing, the animation
  // isn't reset.
  if (!std::exchange(isPlaying, false)) return;
  loop.Stop();
  if (animation) animation->Reset();
}

void FloatingButtonContentAnimator::InstantPlay() {
  if (!animation) return;
  animation->Self().SetActive(true);
  animation->Animate();
}

void FloatingButtonContentAnimator::SetNotificationMarkerState(bool isActive) {
  if (notificationMarker) notificationMarker->SetState(isActive);
}

void FloatingButtonContentAnimator::UpdateAnimWithParams(const std::vector<float>& parameters) {
  if (animation) animation->UpdateAnimWithParams(parameters);
}

}  // namespace UI
