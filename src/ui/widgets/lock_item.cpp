/*
 * Shakes a lock on a tap, or opens it in two timed steps: after the delay the closed picture gives
 * way to particles, and 0.66 seconds later the whole container is hidden and the callback runs.
 * Both steps are kept in the same pending call, so a reset can cancel whichever is waiting.
 */
#include "ui/widgets/lock_item.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/optimized_haptic_helper.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(LockItem)

void LockItem::StandStill() {
  shake.Kill();
  // Taken only the first time: a later call may find the container shifted by a shake that was
  // broken off, and that must not become its rest.
  if (!place) place = containerRectTransform->AnchoredPosition();
  containerRectTransform->SetAnchoredPosition(*place);
  containerRectTransform->SetRotation(0);
}

void LockItem::PlayButtonShakeAnimation() {
  constexpr float Seconds = 0.3f;
  StandStill();
  Engine::Sequence both;
  both.Append(Engine::ShakePosition(*containerRectTransform, {5, 5}, Seconds));
  both.Join(Engine::ShakeRotation(*containerRectTransform, 15, Seconds));
  shake = both;
  Game::HapticHelper::Play(Game::HapticType::Warning);
  Game::PlaySound(Game::AudioEnum::LockedButton);
}

void LockItem::Reset() {
  // An opening still under way would otherwise hide the lock after it was reset.
  next.Cancel();
  StandStill();
  lockImageGo->SetActive(true);
  containerRectTransform->SetActive(true);
}

void LockItem::Hide() { containerRectTransform->SetActive(false); }

void LockItem::PlayUnlockAnimation(float delay, std::function<void()> onComplete) {
  Reset();
  next = Engine::CallLater(delay,
                           [this, onComplete = std::move(onComplete)]() mutable { Open(std::move(onComplete)); },
                           {.unscaled = true, .owner = *this});
}

void LockItem::Open(std::function<void()> onComplete) {
  constexpr float Seconds = 0.66f;
  lockImageGo->SetActive(false);
  if (unlockImageParticle) {
    unlockImageParticle->Self().SetActive(true);
    unlockImageParticle->Play();
  }
  Game::OptimizedHapticHelper::Play(0.1936f, 0.5f, 1, 0);
  Game::PlaySound(Game::AudioEnum::SeatPassPremiumUnlock);
  const auto finish = [this, onComplete = std::move(onComplete)] {
    // Hidden before the callback, so that a Reset made by the callback isn't undone.
    Hide();
    if (onComplete) onComplete();
  };
  next = Engine::CallLater(Seconds, finish, {.unscaled = true, .owner = *this});
}

}  // namespace UI
