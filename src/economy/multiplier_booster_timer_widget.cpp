/*
 * Shows the remaining time of the multiplier, or a fixed text when it is a gift for wins. Refresh
 * switches the object on or off and sets it up; PlayOpenAnimation builds on that, and the timer's
 * end or Close leads to PlayCloseAnimation. The animations change sizes and visibility, so
 * SetUpTimer puts these back before the widget is used again.
 */
#include "economy/multiplier_booster_timer_widget.h"

#include "app/global_save_data.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MultiplierBoosterTimerWidget)

using Booster = Game::MultiplierBoosterManager;
using Save = Game::MultiplierBoosterSaveData;

// Taken before any animation narrows the timer; later the folded width could be mistaken for the
// full one.
void MultiplierBoosterTimerWidget::OnCreate() { timerSize = timer->Size(); }

void MultiplierBoosterTimerWidget::OnDisable() {
  closing.Kill();
  opening.Kill();
  StopListening(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
}

void MultiplierBoosterTimerWidget::Refresh() {
  const bool runs = Booster::IsMultiplierBoosterActive() && Booster::IsMultiplierBoosterAvailable();
  Self().SetActive(runs);
  if (IsRunning()) SetUpTimer();
}

void MultiplierBoosterTimerWidget::Close() {
  // Without a running widget there is nothing to fold, so the state is just brought up to date.
  if (!IsRunning()) return Refresh();
  if (!closing.IsRunning()) PlayCloseAnimation();
}

void MultiplierBoosterTimerWidget::SetUpTimer() {
  // A fold may have been cut short or have finished, leaving a narrow, hidden timer and a shrunken
  // icon.
  closing.Kill();
  timer->SetActive(true);
  timer->SetSize(timerSize);
  icon->SetLocalScale({1, 1, 1});
  const bool isGift = Booster::IsMultiplierBoosterActivatedFromGift();
  activatedText->SetActive(isGift);
  timerText->SetActive(!isGift);
  // A gift has no expiration date, so neither the countdown nor its end event is set up.
  if (isGift) return;
  Listen(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
  timerWidget->SetWaitUntil(Game::GlobalSaveData::MultiplierBooster.InfiniteExpirationDate());
}

void MultiplierBoosterTimerWidget::PlayOpenAnimation(Engine::Completion<bool> shown) {
  constexpr float Flash = 0.725f;
  Refresh();
  if (!IsRunning()) return shown(false);
  opening.Kill();
  progressParticleAnimation->Play();
  Engine::Sequence steps;
  steps.SetUnscaled().SetOwner(*this);
  steps.Wait(Flash);
  // First time: icon and timer stay hidden for the 0.725 s flash, then the timer grows from zero
  // width for 0.5 s.
  if (const bool isFirst = !Save::IsInitialButtonAnimationPlayed; isFirst) {
    icon->SetActive(false);
    timer->SetActive(false);
    steps.Call([this] {
      icon->SetActive(true);
      timer->SetActive(true);
    });
    steps.Append(Engine::SizeTo(*timer, timerSize, 0.5f).From({0, timerSize.y, 0}).SetEase(Engine::Ease::OutBack));
    steps.OnComplete([shown] {
      // Set on completion, so a showing that was cut short counts as not yet shown.
      Save::IsInitialButtonAnimationPlayed = true;
      SDK::SaveManager::SaveClass<Save>();
      shown(true);
    });
  }
  // Whatever ends it, all of it is to be seen.
  steps.OnEnd([this, shown] {
    icon->SetActive(true);
    timer->SetActive(true);
    timer->SetSize(timerSize);
    shown(false);
  });
  opening = steps;
}

void MultiplierBoosterTimerWidget::PlayCloseAnimation() {
  constexpr float FoldedWidth = 50;
  StopListening(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
  Engine::Sequence sequence;
  // With the default 0.2 s for each half, the timer folds first, then the icon shrinks, and after
  // 0.4 s the object goes off.
  sequence.Append(Engine::SizeTo(*timer, {FoldedWidth, Engine::Same}, timerHideDuration).SetEase(timerHideEase))
      .Call([this] {
        timer->SetActive(false);
        OnTimerFinished();
      })
      .Append(Engine::ScaleTo(*icon, 0, timerHideDuration).SetEase(iconHideEase));
  sequence.SetOwner(*this).OnComplete([this] { Self().SetActive(false); });
  closing = sequence;
}

}  // namespace UI
