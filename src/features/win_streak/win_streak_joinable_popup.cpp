/*
 * Shows one popup in two forms: an invitation to join, or the wait after a lost streak.
 * OnPropertiesSet lets the manager catch up with the clock and then picks the form; while the
 * popup is open, WinStreakEventDataUpdated can switch it from one to the other. Joining starts the
 * climb through the manager and then asks for the matching screen.
 */
#include "features/win_streak/win_streak_joinable_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/localization_helper.h"
#include "app/time_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(WinStreakJoinablePopup)

using Config = Game::WinStreakEventRemoteConfigs;
using Manager = Game::WinStreakEventManager;
using Reason = WinStreakJoinPopupReason;
using Save = Game::WinStreakEventSaveData;

std::string WinStreakTitle() {
  if (!Config::WinStreakEventMultiPhaseActive) return "WinStreak/Title";
  // Phase 2 gives "WinStreak/Title2". The clamp keeps the term among the three that are numbered,
  // whatever was saved.
  return "WinStreak/Title" + std::to_string(std::clamp(Save::CurrentPhase, 1, 3));
}

std::string WinStreakPool() {
  return Engine::WithThousands(Manager::OfPhase(Config::WinStreakEventRewardCoinsPerPhase));
}

void WinStreakJoinablePopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(joinButton->Clicked, &WinStreakJoinablePopup::OnJoinClicked);
  Listen(noThanksButton->Clicked, &WinStreakJoinablePopup::UI_Close);
  Listen(continueButton->Clicked, &WinStreakJoinablePopup::UI_Close);
  Listen<Game::WinStreakEventDataUpdated>(&WinStreakJoinablePopup::OnDataUpdated);
  Listen(timerWidget->OnTimerEnd, [this] {
    // Closes an offer whose day has run out. At the end of a cooldown the state may still be
    // FinishFail; then the popup stays and OnDataUpdated turns it into an invitation.
    if (IsShown() && Game::AppManager::GetManager<Manager>()->IsEventJoinable()) UI_Close();
  });
}

void WinStreakJoinablePopup::OnPropertiesSet() {
  // A later phase is offered no longer than its day.
  Game::AppManager::GetManager<Manager>()->CheckIfUnlocked();
  // Read after CheckIfUnlocked, which may have set the phase back to 1.
  titleText->SetTerm(WinStreakTitle());
  SetPopupVisuals(Properties().winStreakJoinPopupReason);
}

void WinStreakJoinablePopup::SetPopupVisuals(Reason reason) {
  const bool mustWait = reason == Reason::Fail;
  joinButton->Self().SetActive(!mustWait);
  // OnJoinClicked switches the button off, so it is switched on again for the next showing.
  joinButton->SetInteractable(true);
  noThanksButton->Self().SetActive(!mustWait);
  continueButton->Self().SetActive(mustWait);
  const bool isLaterPhase = Save::CurrentPhase > 1;
  timerWidget->Self().SetActive(mustWait || isLaterPhase);
  if (mustWait) {
    infoText->SetTerm("WinStreak/Wait");
    timerWidget->SetWaitUntil(
        Save::lastFailDate.AddSeconds(Config::WinStreakJoinCooldownInMinsAfterLose * 60.0 + 1));
  } else {
    Game::ShowWinsToGo(*infoText, "WinStreak/Invitation", "WSE_TARGET_LEVEL",
                       Manager::OfPhase(Config::TotalStageCountPerPhase));
    if (isLaterPhase) timerWidget->SetWaitUntil(Save::endDate);
  }
}

void WinStreakJoinablePopup::On_UIOpen() {
  rewardAmountText->SetText(WinStreakPool());
  // Marks the popup as shown and returns what was there before, so the sound and the save belong
  // to the first opening only.
  if (std::exchange(Save::IsJoinPopupShown, true)) return;
  Save::Save();
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
}

void WinStreakJoinablePopup::OnDataUpdated() {
  const auto* manager = Game::AppManager::GetManager<Manager>();
  if (!IsShown() || !manager) return;
  if (manager->IsEventJoinable()) SetPopupVisuals(Reason::AvailableForJoining);
  if (manager->IsEventFailed()) SetPopupVisuals(Reason::Fail);
}

void WinStreakJoinablePopup::OnJoinClicked() {
  // Off at once, so a second tap can't start anything while the popup closes.
  joinButton->SetInteractable(false);
  auto* manager = Game::AppManager::GetManager<Manager>();
  // The offer may have ended while the popup was open; then it just closes.
  if (manager->IsEventJoinable()) {
    manager->StartEvent();
    Engine::Dispatch<Game::ShowWinStreakMatching>();
  }
  UI_Close();
}

}  // namespace UI
