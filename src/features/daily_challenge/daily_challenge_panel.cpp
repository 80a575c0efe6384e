/*
 * Shows either the month's calendar with its play buttons or a locked notice, and takes the player
 * from a chosen day to a started level. InitializeContent is the central step: opening the panel,
 * selecting it in the menu and several signals lead there, and it rebuilds the calendar before
 * anything that reads its selection. The selected day is not stored here but asked from the
 * calendar each time. A press on play runs Play, which waits for CanPlay and then either starts
 * the level or opens the pre-level popup.
 */
#include "features/daily_challenge/daily_challenge_panel.h"

#include <algorithm>
#include <utility>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "content/content_signals.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_calender.h"
#include "features/daily_challenge/daily_challenge_card.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "features/daily_challenge/daily_challenge_start_config.h"
#include "features/daily_challenge/daily_challenge_ui_helper.h"
#include "features/daily_challenge/daily_challenge_ui_level.h"
#include "features/daily_challenge/daily_play_buttons.h"
#include "features/daily_challenge/filled_reward_widget.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/level_popup_properties.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/input_block.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(DailyChallengePanel)

using Engine::Dispatch;
using Game::DailyChallengeManager;
using PreLevel = Game::PreLevelPopupRemoteConfigs;
using Save = Game::DailyChallengeSaveData;

void DailyChallengePanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  Listen(playButtons->OnPlay, &DailyChallengePanel::OnPlayClicked);
  // Payment leads directly to the start signal, past both Play and the pre-level popup.
  Listen(playButtons->OnPaid, [this] { StartLevel(); });
  playButtons->CanPlay = [this] { return CanPlay(); };
  // The signals can arrive while the panel is hidden or before the remote config is there. Both
  // are skipped, as On_UIOpen builds the content anew anyway.
  const auto refresh = [this] {
    if (IsShown() && Game::AppManager::IsRemoteConfigFetched()) InitializeContent();
  };
  Listen(countDownUntilNewDay->OnTimerEnd, refresh);
  Listen<Common::Midnight>(refresh);
  Listen<Common::LockChanged>(refresh);
  Listen<Game::UpdateCalenderFromSR>(refresh);
  // A tap changes only the selection, so the buttons are renewed and the calendar isn't reset.
  Listen<Game::OnDailyChallengeUILevelClicked>([this] { SetUpButtons(); });
  Listen<Engine::LocalizationUpdated>([this] {
    if (calender->SelectedLevel()) ShowPlayTerm();
  });
}

void DailyChallengePanel::On_UIOpen() { InitializeContent(); }

void DailyChallengePanel::OnMainMenuSelectedIndexChanged(bool) {
  // The call also comes when another menu entry is chosen. Then only the navigation item is
  // notified, and today's challenge doesn't count as shown.
  if (!IsCurrentlySelectedMenuIndex()) return Dispatch<Game::RequestNotifyDailyChallengeNavigationItem>();
  InitializeContent();
  Save::IsDailyChallengeTodayShown = true;
  SDK::SaveManager::SaveField(&Save::IsDailyChallengeTodayShown);
  // Nobody needs to be told any more that there is one.
  if (Save::unlocked && !std::exchange(Save::IsUnlockedPopupShowed, true))
    SDK::SaveManager::SaveField(&Save::IsUnlockedPopupShowed);
}

// False also when the manager is missing or the feature is unavailable, although InitializeContent
// shows the locked notice in both cases.
bool DailyChallengePanel::IsLocked() const {
  const auto* manager = Game::AppManager::GetManager<DailyChallengeManager>();
  return manager && manager->Available() && manager->Locked();
}

void DailyChallengePanel::InitializeContent() {
  const auto* manager = Game::AppManager::GetManager<DailyChallengeManager>();
  const bool isAvailable = manager && manager->Available(), isOpen = isAvailable && !manager->Locked();
  contentParent->SetActive(isOpen);
  lockedParent->SetActive(!isOpen);
  if (!isOpen) {
    const bool wasPlayed = Game::DailyChallengeSaveHelper::GetTotalPlayedLevels() > 0;
    const char* later = wasPlayed ? "Menu/ComingSoon" : "Menu/DailyLater";
    const int level = DailyChallengeManager::DailyChallengeUnlockLevel();
    // The level is named only when reaching it is what is lacking: with an unlock level of 20, a
    // player at 12 reads "Daily/Locked" with 20. In other cases the term depends on whether a day
    // was ever won or lost.
    const bool opensAtLevel = isAvailable && Game::GlobalSaveData::Level.Amount() < level;
    return lockedText->SetTerm(opensAtLevel ? "Daily/Locked" : later, {{"UNLOCK_LEVEL", std::to_string(level)}});
  }
  // Comes first because the buttons, the fitting and the signal below all depend on the calendar's
  // new selection or size.
  calender->ResetCalender();
  SetUpButtons();
  filledRewardWidget->Initialize(DailyChallengeManager::GetTotalCompletedLevelsInCurrentMonth(),
                                 Game::TimeManagerHelper::DaysInMonth(0),
                                 Game::DailyChallengeConfigHelper::RewardsList());
  FitContent();
  if (const auto* selected = calender->SelectedLevel())
    Dispatch<Game::DailyChallengeLevelChanged>(selected->LevelDate());
}

// Hides everything first, since it runs again on each tap and must leave nothing of the previous
// day. Without a selected day only the countdown remains.
void DailyChallengePanel::SetUpButtons() {
  const auto* selected = calender->SelectedLevel();
  playButtons->Hide();
  loadingMark->SetActive(false);
  completedButton->SetActive(false);
  countDownParent->SetActive(!selected);
  if (!selected) {
    // The end of this timer calls refresh, which brings in the new day.
    countDownUntilNewDay->SetWaitUntil(Game::TimeManagerHelper::GetMidnight(Game::TimeManager::GetSystemTime()));
    return;
  }
  playButtons->Show(selected->LevelDate(), GetScreenId(), PreLevel::PreLevelPopupIsActive);
  completedButton->SetActive(selected->State() == Game::DailyChallengeLevelState::Completed);
  ShowPlayTerm();
}

// Requires a selected day; SetUpButtons and the localisation listener check that beforehand.
void DailyChallengePanel::ShowPlayTerm() {
  playButtons->SetTerm("Daily/Play",
                       DailyChallengeUIHelper::DateParameters(calender->SelectedLevel()->LevelDate()));
}

void DailyChallengePanel::FitContent() {
  // Between the counters on top and the menu's bar.
  constexpr float Taken = 160 + 236;
  constexpr float ButtonsBelow = 210;
  // A change of the rectangle can call this too, so the reference is tested before use.
  if (!contentParent) return;
  contentParent->SetSize({contentParent->Size().x, calender->Self().Size().y + ButtonsBelow});
  // Shrinks but never enlarges. With a panel 1600 high and a calendar of 1400, the content is 1610
  // and the scale (1600 - 396) / 1610, about 0.75; a calendar of 800 gives more than 1 and is held
  // at 1.
  const float scale = std::min(1.f, (Self().Size().y - Taken) / contentParent->Size().y);
  contentParent->SetLocalScale({scale, scale, 1});
}

// Playing

void DailyChallengePanel::OnPlayClicked() { StartRoutine(Play()); }

// Runs as a coroutine, both from Play and as the hook given to the play buttons. It yields false
// at once without a selected day or a gameplay controller.
Engine::Task<bool> DailyChallengePanel::CanPlay() {
  const auto* selected = calender->SelectedLevel();
  auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  if (!selected || !gameplay) co_return false;
  // Lives as long as the coroutine, so input stays blocked throughout the wait below.
  const InputBlock block("daily_challenge_preLoad_level");
  // The loading mark takes the place of the button's words during the wait; both are put back
  // before the result is looked at, so a failure restores them too.
  Engine::Object& words = playButtons->PlayButton()->Label()->Self();
  loadingMark->SetActive(true);
  words.SetActive(false);
  const auto config = Game::MakeStartConfig<Game::DailyChallengeGameplayStartConfig>(
      selected->LevelDate(), Game::GameplayStartConfig::Options{.startedFrom = "daily_challenge_panel"});
  const Game::GameplayController::Start start = co_await gameplay->CanStartLevel(config, false);
  loadingMark->SetActive(false);
  words.SetActive(true);
  // Only a level that couldn't be loaded brings up the connection popup. Other reasons just end in
  // false.
  if (!start.started && start.reason == Game::LevelStartFailReason::LevelLoadFailed)
    Dispatch<Game::RequestAddressableNoConnectionPopup>();
  co_return start.started;
}

Engine::Task<> DailyChallengePanel::Play() {
  if (!co_await CanPlay()) co_return;
  // Read once, so that the event's button name and the path taken below agree.
  const bool isPopupNext = PreLevel::PreLevelPopupIsActive;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(
      GetScreenId(), isPopupNext ? "daily_challenge_before_prelevel_play" : "daily_challenge_free_play");
  if (!isPopupNext) co_return StartLevel();
  OpenScreen(ScreenId::PreLevelPopup, DailyChallengeCard::MakeProperties(calender->SelectedLevel()->LevelDate()));
}

// Does nothing without a selected day. The booster list is empty, as none are chosen on this path.
void DailyChallengePanel::StartLevel() const {
  if (const auto* selected = calender->SelectedLevel())
    Dispatch<Game::StartDailyChallengeLevel>("daily_challenge", selected->LevelDate(),
                                             std::vector<Game::BoosterType>());
}

}  // namespace UI
