/*
 * Shows a countdown until the next rewarded video may be used, and hides itself when there is
 * nothing to wait for.
 */
#include "economy/rv_count_down_widget.h"

#include "app/remote_config.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(RVCountDownWidget)

void RVCountDownWidget::OnCreate() {
  if (timerWidget)
    Listen(timerWidget->OnComplete, [this] {
      // A timer that completes while the widget is hidden is ignored.
      if (Self().IsActive()) OnCountDownEnd();
    });
}

std::optional<Engine::DateTime> RVCountDownWidget::WaitsUntil() const {
  if (!Game::RemoteConfig::RvDailyLimitShowCountdown || !usage) return {};
  const Game::RvUsageData data = usage();
  const Engine::DateTime midnight = Game::TimeManagerHelper::GetMidnight(Game::TimeManager::GetSystemTime());
  // With none left, the interval no longer matters.
  if (data.remainedRvCount < 1) return midnight;
  if (data.IsIntervalOver()) return {};
  // Midnight caps the wait: an interval that ends at 00:10 counts down only to 00:00.
  return std::min(data.NextUsageDate(), midnight);
}

bool RVCountDownWidget::TryShow() {
  const auto until = WaitsUntil();
  if (!until || !timerWidget) {
    Hide();
    return false;
  }
  Self().SetActive(true);
  timerWidget->SetWaitUntil(*until);
  return true;
}

void RVCountDownWidget::Hide() { Self().SetActive(false); }

}  // namespace UI
