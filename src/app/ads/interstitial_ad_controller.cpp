/*
 * Decides whether a place may have an interstitial now, from two locks, remote switches, a daily
 * count and a wait on the menu. The unlock conditions drive the first lock; UpdateAlternativeLock
 * opens the second once SecondsOfHold finds no reason left, and sets a timer to look again when
 * the wait is known. OnShown and CheckDay keep the saved count that CheckCanShowInterstitial
 * reads.
 */
#include "app/ads/interstitial_ad_controller.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_save_data.h"
#include "app/app_manager.h"
#include "app/episode_count.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Remote = AdRemoteConfig;
using Engine::CallLater;

bool InterstitialAdController::Available() const { return Remote::IsInterstitialAdsActive; }
UnlockConditionsToBeOrd InterstitialAdController::UnlockConditions() const {
  return UnlockConditionsToBeOrd::FromJson(Remote::InterstitialAdsUnlockConditionsJson);
}

void InterstitialAdController::Unlock() { OpenLock(isLocked); }

// Serves both locks. The signal goes out only if this opening leaves neither closed and no ad,
// banners included, was active before.
void InterstitialAdController::OpenLock(bool& lock) {
  const bool wasAnyActive = AdManager::IsAnyAdActive();
  lock = false;
  if (!wasAnyActive && !Locked()) Engine::Dispatch<Common::AdsVisibilityChanged>();
}

// Which places

bool InterstitialAdController::CheckCanShowInterstitial(InterstitialAdOrigin origin) {
  if (Locked() || !Available()) return false;
  // With a maximum of 3, a count of 2 passes and 3 is refused; 0 refuses every place. The count is
  // taken as it stands, so CheckDay must have run since the day changed.
  if (Remote::MaxDailyInterstitialCount != -1 &&
      AdSaveData::TodaysShownInterstitialCount >= Remote::MaxDailyInterstitialCount)
    return false;
  // ShowInterstitialAtResult moves the ad from the buttons to the result; the other two switches
  // do nothing without it. With it alone, finish_win_result and finish_fail_result are open and
  // the four button places closed. Adding the Fail switch replaces finish_fail_result with
  // finish_fail_before_result, and adding the Missed switch opens the buttons too.
  const bool atResult = Remote::ShowInterstitialAtResult;
  const bool atLostResult = atResult && Remote::ShowInterstitialAtResultFail;
  const bool atButtons = !atResult || Remote::ShowInterstitialAtResultMissed;
  switch (origin) {
    using enum InterstitialAdOrigin;
    case finish_fail_retry:
      return atButtons && Remote::IsFailScreenRetryInterstitialEnabled;
    case finish_fail_to_home:
      return atButtons && Remote::IsFailScreenHomeInterstitialEnabled;
    case finish_win_to_home:
      return atButtons && Remote::IsWinScreenHomeInterstitialEnabled;
    case finish_win_to_next_level:
      return atButtons && Remote::IsWinScreenNextLevelInterstitialEnabled;
    case finish_fail_result:
      return atResult && !atLostResult;
    case finish_win_result:
      return atResult;
    // Ignores atButtons, so unlike finish_fail_to_home it stays open when ads come at the result,
    // unless a loss has its ad before that.
    case finish_fail_to_home_dc:
      return Remote::IsFailScreenHomeInterstitialEnabled && !atLostResult;
    case finish_fail_before_result:
      return atLostResult;
    case start_level:
      return IsDueBeforeLevel();
    case cauldron_row_evaluation:
      return Remote::IsCauldronInterstitialEnabled;
    case finish_win_to_next_stage:
      return Remote::ShowInterstitialAtStageWin;
    case in_game_settings_quit:
    case coffee_break:
    case brick_breaker:
      return true;
  }
  // The named origins have all returned above; a new one without a case would be allowed here.
  return true;
}

void InterstitialAdController::OnMenu() {
  // Cancelled before the switch is read, so a return to the menu starts the wait anew and -1 also
  // ends one that is running.
  menuWander.Cancel();
  if (Remote::ShowInterstitialOnPlayButtonSeconds == -1) return;
  menuWander = CallLater(Remote::ShowInterstitialOnPlayButtonSeconds, [this] { willShowInterOnPlayButton = true; },
                         {.owner = this});
}

// Reads and clears the chance, and stops the wait so that it can't ripen during the level. With 30
// seconds set, leaving after 20 gives false; leaving after 40 gives true, once.
bool InterstitialAdController::IsDueBeforeLevel() {
  menuWander.Cancel();
  return std::exchange(willShowInterOnPlayButton, false);
}

// Who is still new

float InterstitialAdController::SecondsOfHold() const {
  // Above 0 is the time until another look, 0 means closed with no timer. With day 2 as the limit
  // and 1.5 days gone, 0.5 * 24 * 3600 gives 43200 seconds. Reaching the maximum level ends this
  // hold early.
  const auto days = TimeManager::GetUtcTime() - SDK::MarketingSDKSave::FirstSessionDateTime;
  const int dayOfUnlock = Remote::InterstitialAdsUnlockByUserDay;
  if (GlobalSaveData::Level.Amount() < Remote::InterstitialAdsUnlockByUserDayMaxLevel &&
      days.TotalDays() < dayOfUnlock)
    return static_cast<float>((dayOfUnlock - days.TotalDays()) * 24 * 3600);

  const auto played = static_cast<int>(GlobalSaveData::TotalPlayTime);
  if (Remote::InterstitialAdsUnlockByUserPlaytimeActive) {
    if (Remote::InterstitialAdsUnlockByUserPlaytimeNextSession) {
      // The flag isn't saved and is set only by NotePlaytime, when remote values arrive. Playtime
      // reached in between therefore doesn't open the lock, and there is no time to wait for.
      if (!isAdsAlreadyUnlockedByPlaytime) return 0;
    } else if (played < Remote::InterstitialAdsUnlockByUserPlaytime) {
      return static_cast<float>(Remote::InterstitialAdsUnlockByUserPlaytime - played);
    }
  }

  // Enough playtime or enough stories ends this hold. With 900 seconds required, 600 played and 2
  // of 5 stories read, 300 are left. Without a story manager none count as read.
  if (Remote::InterstitialAdsUnlockByStoryActive && played < Remote::InterstitialAdsUnlockByStoryUserPlaytime) {
    const auto* stories = AppManager::GetManager<IEpisodeCount>();
    if ((stories ? stories->CompletedEpisodeCount() : 0) < Remote::InterstitialAdsUnlockByStoryLevels)
      return static_cast<float>(Remote::InterstitialAdsUnlockByStoryUserPlaytime - played);
  }
  return -1;
}

void InterstitialAdController::UpdateAlternativeLock() {
  // Once open, this lock stays open until ForceUpdate closes it.
  if (!isLockedAlternatively) return;
  // A win can lead here while a timer runs; cancelling it keeps a single one. When it fires all
  // reasons are weighed again, since another may still hold.
  holdCheck.Cancel();
  const float seconds = SecondsOfHold();
  if (seconds < 0) return OpenLock(isLockedAlternatively);
  // Until the next start there is nothing to wait for.
  if (seconds > 0)
    holdCheck = CallLater(std::max(1.f, seconds), [this] { UpdateAlternativeLock(); }, {.owner = this});
}

void InterstitialAdController::NotePlaytime() {
  if (GlobalSaveData::TotalPlayTime >= Remote::InterstitialAdsUnlockByUserPlaytime)
    isAdsAlreadyUnlockedByPlaytime = true;
}

void InterstitialAdController::ForceUpdate() {
  // Comes first because SecondsOfHold reads the flag that this may set under the new values.
  NotePlaytime();
  const bool wasLocked = Locked();
  Engine::Dispatch<Common::RequestUpdateUnlockableStatus>(this);
  // Closed again on purpose: UpdateAlternativeLock does nothing with an open lock, and the new
  // values may hold the player back.
  isLockedAlternatively = true;
  UpdateAlternativeLock();
  if (Locked() != wasLocked) Engine::Dispatch<Common::AdsVisibilityChanged>();
}

// How many a day

void InterstitialAdController::OnShown() {
  // Before the count rises, or the first ad of a new day would be added to yesterday's: 5 becomes
  // 0, then 1.
  CheckDay();
  ++AdSaveData::TodaysShownInterstitialCount;
  SDK::SaveManager::MarkChanged<AdSaveData>();
}

void InterstitialAdController::CheckDay() {
  const Engine::DateTime now = TimeManager::GetSystemTime();
  // Any other date resets the count, also an earlier one after the clock was set back.
  if (now.Date() == AdSaveData::InterstitialCountActiveDate.Date()) return;
  AdSaveData::TodaysShownInterstitialCount = 0;
  AdSaveData::InterstitialCountActiveDate = now;
  SDK::SaveManager::MarkChanged<AdSaveData>();
}

}  // namespace Game
