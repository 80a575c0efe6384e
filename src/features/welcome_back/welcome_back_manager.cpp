/*
 * Finds out how long a returning player was away and holds a gift for it until it is claimed.
 * Loading the config repairs the saved time and builds the tiers, Initialize looks for a matching
 * one, and each change of focus either looks again or saves the time of leaving. The saved time is
 * the shared key: it must stand still while a gift waits, because the absence is counted from it.
 */
#include "features/welcome_back/welcome_back_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/chest_type.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(WelcomeBackManager)
RECORD(WelcomeBackTierRewardData)
DATA_ASSET(WelcomeBackDefaultsSO)
REMOTE_CLASS(WelcomeBackRemoteConfig)
SAVED_CLASS(WelcomeBackSaveData)

using Config = WelcomeBackRemoteConfig;
using Save = WelcomeBackSaveData;
using Engine::DateTime;
using SDK::SaveManager;

namespace {

/// Days. What was saved further ahead comes from a clock that was wrong; a little may be somebody who turns it for
/// gifts.
constexpr int LongestAhead = 30;

void SetLastSession(DateTime to) {
  Save::LastSessionTimestamp = to;
  SaveManager::SaveField(&Save::LastSessionTimestamp);
}

/// Before this run.
DateTime WhenLeft() {
  // The pause time is preferred, with the previous played date as fallback. A set time of another
  // kind is converted, since it is later compared with UTC.
  const DateTime left =
      GlobalSaveData::GamePausedTime.IsSet() ? GlobalSaveData::GamePausedTime : GlobalSaveData::PreviousPlayedDate;
  return left.IsSet() && left.GetKind() != DateTime::Kind::Utc ? left.ToUtc() : left;
}

}  // namespace

void WelcomeBackManager::OnCreate() { firstSession = WhenLeft(); }

void WelcomeBackManager::OnRemoteConfigLoaded() {
  if (!Available()) return Lock();
  if (!Save::LastSessionTimestamp.IsSet()) SetLastSession(firstSession);
  currentSession = TimeManager::GetUtcTime();
  // A time 40 days ahead is set to now. One 10 days ahead stays, which makes the absence negative:
  // no gift is found, and UpdateLastSession won't move it back.
  if (Save::LastSessionTimestamp > currentSession.AddDays(LongestAhead)) SetLastSession(currentSession);
  MakeTiers();
}

void WelcomeBackManager::MakeTiers() {
  tiers = welcomeBackDefaults ? welcomeBackDefaults->tiers : std::vector<WelcomeBackTierRewardData>();
  const auto changes =
      NullableJsonParser<std::vector<WelcomeBackTierRewardData>>::Parse(Config::WelcomeBackTierRewardsOverrideJson);
  // A tier with a known day is replaced as a whole, its rewards aren't merged; a new day adds a
  // tier. Without a parsed result the defaults stay as they are.
  for (const auto& change : changes.value_or(std::vector<WelcomeBackTierRewardData>())) {
    const auto same = std::find_if(tiers.begin(), tiers.end(), [&](const auto& t) { return t.day == change.day; });
    if (same == tiers.end())
      tiers.push_back(change);
    else
      *same = change;
  }
  // FindTier takes the first tier that fits, so the longest absence has to come first.
  std::stable_sort(tiers.begin(), tiers.end(), [](const auto& a, const auto& b) { return a.day > b.day; });
}

void WelcomeBackManager::Initialize() {
  // Who leaves while the game still loads wasn't there.
  Listen(SDK::MarketingSDK::OnApplicationPreFocus, &WelcomeBackManager::OnApplicationPreFocus);
  if (!Available()) return;
  Engine::Dispatch<AddUnlockable>(this);
  if (tiers.empty() || Locked()) return;
  FindTier();
  // Set before the call below, which does nothing without it.
  initialized = true;
  UpdateLastSession();
}

void WelcomeBackManager::FindTier() {
  if (!Save::LastSessionTimestamp.IsSet()) return;
  daysAbsent = (currentSession - Save::LastSessionTimestamp).WholeDays();
  const auto tier = std::find_if(tiers.begin(), tiers.end(), [&](const auto& t) { return t.day <= daysAbsent; });
  if (tier == tiers.end() || daysAbsent <= 0) return;
  // Counts from the end of the descending list. With tiers for 30, 14 and 7 days, an absence of 16
  // days finds the one for 14, two from the end: tier 2.
  currentTier = static_cast<int>(tiers.end() - tier);
  currentTierRewards = tier->rewards;
  isEligible = true;
  hasClaimed = false;
}

// The flag is set before anything is paid, so a repeated call gives nothing.
void WelcomeBackManager::OnRewardsClaimed() {
  if (!IsEligibleThisSession()) return;
  hasClaimed = true;
  // Rewards and the new time are saved together. If only the rewards were kept, the same absence
  // would earn them again at the next start.
  SaveManager::SaveTogether([&] {
    for (const RewardData& reward : currentTierRewards)
      if (reward.IsConsumable()) GiveReward({reward, true}, Why(), false);
    currentSession = TimeManager::GetUtcTime();
    SetLastSession(currentSession);
  });
  TallybirdEventHelper::SendWelcomeBackShownEvent(daysAbsent, currentTier);
}

void WelcomeBackManager::OnApplicationPreFocus(bool focused) {
  currentSession = TimeManager::GetUtcTime();
  // An absence in the background counts like one between two runs. FindTier also clears
  // hasClaimed, so a later absence can bring another gift in the same run.
  if (focused) {
    // The game stayed open meanwhile.
    if (Available() && !Locked() && !IsEligibleThisSession()) FindTier();
    initialized = initialized || isEligible;
  } else if (!Available() || Locked() || !initialized) {  // no gift waits; it may have been unlocked in this run
    SetLastSession(currentSession);
  } else {
    UpdateLastSession();
  }
}

// Moves the time forward only, and not while a gift is unclaimed; else closing the game without
// claiming would lose it.
void WelcomeBackManager::UpdateLastSession() {
  if (initialized && !IsEligibleThisSession() && Save::LastSessionTimestamp < currentSession)
    SetLastSession(currentSession);
}

// Whether the player has it

void WelcomeBackManager::Unlock() {
  // Without this check, a repeated call would put the saved time back to before this run.
  if (!Locked()) return;
  SetLastSession(firstSession);
  UnlockableFeature::Unlock();
}

// The time is stored even if the feature is already locked, so it follows the last visit while no
// gifts are given.
void WelcomeBackManager::Lock() {
  SetLastSession(firstSession);
  if (!Locked()) UnlockableFeature::Lock();
}

}  // namespace Game
