/*
 * Holds interstitials back for reasons beyond the usual cooldown: a recent payment, a failed
 * level, a new day, the user's age in days or the number of levels played. Level signals feed
 * saved counters, and NoteLevelStart copies these so that the checks see them as they stood at the
 * start of a level. Refill restarts the timers at launch and after each interstitial shown.
 * IsLevelSkipped and CheckIfAdvancedInterPreventionsActive both answer true when an ad has to
 * wait.
 */
#include "features/ads/advanced_inter_controller.h"

#include <algorithm>
#include <optional>

#include "app/ads/ad_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "app/ads/ad_save_data.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(AdvancedInterController)

using Origin = InterstitialAdOrigin;
using Remote = AdRemoteConfig;
using Save = AdSaveData;
using Engine::Time;
using Engine::TimeSpan;

// Its life

void AdvancedInterController::OnCreate() {
  Listen<PurchaseIAPProductSucceeded>(&AdvancedInterController::StartPayerBoost);
  Listen<LevelPrepared>([this] {
    ++createdLevelCount;
    NoteLevelStart();
  });
  Listen<LevelResumed>([this](bool fromSave) {
    // A fresh attempt at the level counts as a try at once, in the copy as well; one restored from
    // a save was begun earlier and doesn't.
    if (!fromSave) tryCountSinceNewDay = ++Save::TryCountSinceNewDay;
  });
  Listen<GameplayFinishedCompletely>(&AdvancedInterController::OnLevelEnded);
  if (auto* ads = SDK::MarketingSDK::Ads())
    Listen(ads->Interstitial.Showed, [this](const SDK::AdSuccessEvent&) { Refill(); });
}

void AdvancedInterController::Initialize() {
  Refill();
  TimeManager::LimitFromNow(Save::LastStartedLevelDate);
  TimeManager::LimitFromNow(Save::PayerBoostCooldownFinishDate, TimeSpan::Days(Remote::PayerBoostInterstitialDays));
  StartPayerBoost();
  // Only the first session of a day, number 0, goes on to clear the counts. Later ones keep them.
  if (GlobalSaveData::NthSessionOfTheDay > 0) return;
  // HoldsOnNewDay measures the wait for the first interstitial from this moment.
  Save::LastStartedLevelDate = TimeManager::GetSystemTime();
  Save::WinCountSinceNewDay = Save::TryCountSinceNewDay = 0;
  SDK::SaveManager::MarkChanged<Save>();
}

void AdvancedInterController::Refill() {
  const int usual = SDK::MarketingSDKRemoteConfigs::InterstitialCooldown;
  const auto byDay = ParseCooldownByUserDay(Remote::InterstitialCooldownByUserDay, usual);
  const int day = (TimeManager::GetUtcTime() - SDK::MarketingSDKSave::FirstSessionDateTime).WholeDays();
  // Days past the end of the list use its last entry: with three entries, day 10 reads index 2. A
  // clock set before the first session would give a negative day, which reads index 0.
  cooldownOfUserDay = byDay[std::clamp(day, 0, static_cast<int>(byDay.size()) - 1)];
  // The timers start whether or not their rules are switched on; the checks look at the switches.
  userDayEnd = Time::Now() + cooldownOfUserDay;
  payerBoostEnd = Time::Now() + Remote::PayerBoostInterstitialCooldown;
  failEnd = Time::Now() + Remote::FailInterstitialCooldown;
}

// Gives one cooldown for each day from entries of the form seconds|days. "60|2,30|-1" becomes 60,
// 60, 30: two days of 60, then 30 from there on, as Refill repeats the last entry. With 40 as the
// fallback, "60|2,x" becomes 60, 60, 40, and reading stops at the broken entry.
std::vector<int> AdvancedInterController::ParseCooldownByUserDay(std::string_view text, int otherwise) {
  constexpr int longest = 1000;  // days, whatever the text says
  std::vector<int> seconds;
  for (const std::string_view entry : Engine::Split(text, ',')) {
    const auto parts = Engine::Split(entry, '|');
    const auto cooldown = Engine::ParseNumber(parts[0]), days = Engine::ParseNumber(parts.back());
    if (parts.size() != 2 || !cooldown || !days) {
      seconds.push_back(otherwise);
      break;
    }
    // -1 adds a single last entry. Other counts are kept between 0 and 1000, so 0 or -5 adds none.
    seconds.insert(seconds.end(), *days == -1 ? 1 : std::clamp(*days, 0, longest), *cooldown);
    if (*days == -1) break;
  }
  // The list must not be empty, because Refill takes its last index as a limit.
  if (seconds.empty()) seconds.push_back(otherwise);
  return seconds;
}

// What is counted

void AdvancedInterController::NoteLevelStart() {
  // A copy from the start of the level, so that a win in this level doesn't lift a hold before the
  // next one begins.
  areInterstitialsLocked = !AdManager::IsInterstitialActive();
  winCountSinceNewDay = Save::WinCountSinceNewDay;
  tryCountSinceNewDay = Save::TryCountSinceNewDay;
  userLevel = GlobalSaveData::Level.Amount();
}

void AdvancedInterController::OnLevelEnded(const LevelResultDataContainer& result) {
  ++Save::TryCountSinceNewDay;
  // Only wins use up the levels of the payer boost, and they stop at 0. A failed level counts as a
  // try and nothing more.
  if (result.isSuccess) {
    ++Save::WinCountSinceNewDay;
    Save::PayerBoostLevelRemaining = std::max(0, Save::PayerBoostLevelRemaining - 1);
  }
  SDK::SaveManager::MarkChanged<Save>();
}

void AdvancedInterController::StartPayerBoost() {
  if (!Remote::PayerBoostInterstitialCooldownActive) return;
  const auto payments = IAPSDKBinding::GetPayments();
  if (!payments.lastDate.IsSet()) return;
  const auto end = payments.lastDate + TimeSpan::Days(Remote::PayerBoostInterstitialDays);
  // Levels are granted only when the end moves later. A payment on day 10 with 7 days ends on day
  // 17; if 12 was saved, the levels are filled up. At the next launch 17 meets 17, and the levels
  // already used stay used.
  if (end > Save::PayerBoostCooldownFinishDate && payments.totalUsd >= 1)
    Save::PayerBoostLevelRemaining = Remote::PayerBoostInterstitialLevel;
  Save::PayerBoostCooldownFinishDate = end;
  SDK::SaveManager::MarkChanged<Save>();
}

// Reasons to wait

bool AdvancedInterController::IsOneLevelInSo(int many) const { return std::max(createdLevelCount, 1) % many == 0; }

bool AdvancedInterController::IsLevelSkipped(const InterstitialAdRequest& request) const {
  // These two places don't depend on the count of levels or on the lock.
  if (request.AdOrigin == Origin::coffee_break || request.AdOrigin == Origin::cauldron_row_evaluation) return false;
  // The level with which the player reaches them is still without.
  const bool isOfLastLevel = request.AdOrigin != Origin::start_level;
  // With a cooldown of 3, requests pass at the third and sixth level created and are skipped at
  // the first and second. With 1, the count skips none.
  return (areInterstitialsLocked && isOfLastLevel) || !IsOneLevelInSo(Remote::InterstitialCooldownByLevel);
}

bool AdvancedInterController::IsFailRequest(const InterstitialAdRequest& request) {
  switch (request.AdOrigin) {
    case Origin::finish_fail_retry:
    case Origin::finish_fail_to_home:
    case Origin::finish_fail_result:
    case Origin::finish_fail_to_home_dc:
    case Origin::finish_fail_before_result:
    // Leaving a level through the settings counts as failing it.
    case Origin::in_game_settings_quit:
      return true;
    default:
      return false;
  }
}

bool AdvancedInterController::CheckIfAdvancedInterPreventionsActive(const InterstitialAdRequest& request) {
  // Must come before the checks, which read the copied counts and level.
  if (request.AdOrigin == Origin::start_level) NoteLevelStart();
  const double now = Time::Now();
  const bool afterFail = HoldsAfterFail() || (Remote::FailInterstitialCooldownActive && now < failEnd);
  // The cooldown by day matters only where it is longer than the usual one: with 60 as usual, 90
  // holds until 90 seconds after the last Refill, while 30 holds nothing here.
  return HoldsForPayer(request) || (IsFailRequest(request) && afterFail) || HoldsOnNewDay() ||
         (Remote::InterstitialCooldownByUserDayActive && now < userDayEnd &&
          cooldownOfUserDay > SDK::MarketingSDKRemoteConfigs::InterstitialCooldown);
}

bool AdvancedInterController::HoldsForPayer(const InterstitialAdRequest& request) const {
  if (!Remote::PayerBoostInterstitialCooldownActive) return false;
  const bool hasDays = Save::PayerBoostCooldownFinishDate >= TimeManager::GetUtcTime();
  const bool hasLevels = Save::PayerBoostLevelRemaining >= 1;
  const int condition = Remote::PayerBoostConditionType;
  // Condition 0 asks for days or levels left, 1 for both; with another number the boost is off.
  const bool isOn = (condition == 0 && (hasDays || hasLevels)) || (condition == 1 && hasDays && hasLevels);
  if (!isOn) return false;
  // During the boost, a coffee break waits in any case. Other places wait until their level is in
  // turn and the timer has run out.
  return !IsOneLevelInSo(Remote::PayerBoostInterstitialCooldownByLevel) ||
         request.AdOrigin == Origin::coffee_break || Time::Now() < payerBoostEnd;
}

bool AdvancedInterController::HoldsAfterFail() const {
  // -1 means no upper level. With 20, the rule covers levels up to 19 and ends at 20.
  const auto isBelow = [this](int level) { return level == -1 || userLevel < level; };
  if (Remote::PreventFailInterstitialActive && isBelow(Remote::PreventFailInterstitialCancelLevel)) return true;
  const auto* game = AppManager::GetManager<GameplayController>();
  // The rule for hard levels needs a running game to ask; without one it holds nothing.
  if (!game || !Remote::PreventFailInterstitialHardTagsActive) return false;
  const GameBaseType type = game->CurrentGameBaseType();
  return (type == GameBaseType::StoryBased || type == GameBaseType::SeatLeague) &&
         game->GetStoryLevelDifficulty() != LevelDifficulty::Normal &&
         isBelow(Remote::PreventFailInterstitialHardTagsCancelLevel);
}

bool AdvancedInterController::HoldsOnNewDay() const {
  const auto sinceStart = TimeManager::GetSystemTime() - Save::LastStartedLevelDate;
  if (Remote::NewDayFirstInterstitialCooldownActive &&
      sinceStart.TotalSeconds() < Remote::NewDayFirstInterstitialCooldown)
    return true;
  const int wins = Remote::PreventFailInterstitialNewDayLevelWin;
  // With 2 wins and 5 tries required, two wins in three tries still hold, and the fifth try
  // releases. With 0 wins required, the tries aren't looked at either.
  return winCountSinceNewDay < wins ||
         (wins >= 1 && tryCountSinceNewDay < Remote::PreventFailInterstitialNewDayLevelTry);
}

}  // namespace Game
