#include "economy/multiplier_booster_timer_widget.h"

#include "app/global_save_data.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MultiplierBoosterTimerWidget)

using Booster = Game::MultiplierBoosterManager;

void MultiplierBoosterTimerWidget::OnCreate() { timerSize = timer->Size(); }

void MultiplierBoosterTimerWidget::OnDisable() {
  closing.Kill();
  StopListening(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
}

void MultiplierBoosterTimerWidget::Refresh() {
  const bool runs = Booster::IsMultiplierBoosterActive() && Booster::IsMultiplierBoosterAvailable();
  Self().SetActive(runs);
  if (runs) SetUpTimer();
}

void MultiplierBoosterTimerWidget::SetUpTimer() {
  closing.Kill();
  timer->SetActive(true);
  timer->SetSize(timerSize);
  icon->SetLocalScale({1, 1, 1});
  const bool isGift = Booster::IsMultiplierBoosterActivatedFromGift();
  activatedText->SetActive(isGift);
  timerText->SetActive(!isGift);
  if (isGift) return;
  Listen(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
  timerWidget->SetWaitUntil(Game::GlobalSaveData::MultiplierBooster.InfiniteExpirationDate());
}

void MultiplierBoosterTimerWidget::PlayCloseAnimation() {
  constexpr float FoldedWidth = 50;
  StopListening(timerWidget->OnTimerEnd, &MultiplierBoosterTimerWidget::PlayCloseAnimation);
  Engine::Sequence sequence;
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
