/*
 * Answers what became of each day and keeps the landing levels and advertisement limits, all in
 * static fields shared by the whole program. A day without an entry gets its state from its
 * distance to today, so only real outcomes need storing. Days are looked up through KeyOf, which
 * must be used for reading and writing alike. Changes made by the setters for days, landings and
 * limits are saved at once, and the helper counts over the same map of states.
 */
#include "features/daily_challenge/daily_challenge_save_data.h"

#include <algorithm>

#include "app/daily_limit.h"
#include "app/global_save_data.h"
#include "app/time_manager.h"
#include "economy/rv_usage_data.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(DailyChallengeSaveData)

using Engine::DateTime;
using SDK::SaveManager;
using Save = DailyChallengeSaveData;
using State = DailyChallengeLevelState;
using Remote = DailyChallengeRemoteConfig;

namespace {

// Drops the time of day first, so each moment of a day finds the same entry: six in the morning of
// 2 January 1970 gives 86400, as does its midnight.
std::int64_t KeyOf(DateTime day) { return day.Date().UnixSeconds(); }
DateTime Today() { return TimeManager::GetSystemTime().Date(); }

// Ties the saved count and times to the configured limit; ReplayLimit does the same with the
// fields for replays.
DailyLimit PlayOnLimit() {
  return {Save::RemainingCoinEcoPlayOnDailyRvLimit, Save::LastPlayOnDailyRvLimitResetTime,
          Save::LastPlayOnDailyRvUsageTime, Remote::DailyChallengePlayOnRV};
}
DailyLimit ReplayLimit() {
  return {Save::RemainingLastFreeReplayByRVDailyLimit, Save::LastFreeReplayByRVDailyLimitResetTime,
          Save::LastFreeReplayDailyRvUsageTime, Remote::DailyChallengeReplayLevelRvDailyLimit};
}

}  // namespace

// Days

bool Save::IsToday(Day day) { return day.Date() == Today(); }

State Save::GetDailyChallengeLevelState(Day day) {
  // A saved state outranks the date, so a lost day stays Failed when it is past. Rewarded, for an
  // earlier day without an entry, still counts as playable.
  if (const State* saved = DailyChallengeLevelStates.Find(KeyOf(day))) return *saved;
  if (IsToday(day)) return State::Unlocked;
  return day.Date() > Today() ? State::Locked : State::Rewarded;
}

void Save::SetDailyChallengeLevelState(Day day, State to) {
  const State* saved = DailyChallengeLevelStates.Find(KeyOf(day));
  // Completed is final, and an unchanged state causes no needless save.
  if (saved && (*saved == to || *saved == State::Completed)) return;
  DailyChallengeLevelStates.Set(KeyOf(day), to);
  SaveManager::SaveField(&DailyChallengeLevelStates);
}

DateTime Save::GetLastPlayableDate() {
  // Steps back to the first of the month: on the 14th, 1 - 14 adds -13 days.
  const DateTime today = Today(), first = today.AddDays(1 - today.Day());
  const DateTime earliest = MaxPlayableDate.Date().AddDays(1 - MaxPlayableDate.Day());
  // Goes backwards, so the latest open day wins. If the 3rd is today and won, the 2nd is won too
  // and the 1st has no entry, the result is the 1st.
  for (DateTime day = today; day >= first && day >= earliest; day = day.AddDays(-1)) {
    const State state = GetDailyChallengeLevelState(day);
    if (state == State::Unlocked || state == State::Failed || state == State::Rewarded) return day;
  }
  MaxPlayableDate = first;
  return today.AddDays(1);
}

// Rewards

void Save::SetRewardClaimedStatus(int position, bool claimed) { RewardsClaimStatus.Set(position, claimed); }

// Landing levels

int Save::GetLandingLevelIndex(Day day, std::size_t count) {
  const int* index = LandingAssignedDays.Find(KeyOf(day));
  if (!index) return -1;
  if (*index >= 0 && *index < static_cast<int>(count)) return *index;
  // The number of landing levels may have shrunk since the day was assigned. Removing the entry
  // leaves the day free for a new place.
  LandingAssignedDays.Erase(KeyOf(day));
  return -1;
}

void Save::AddLanding(Day day, std::size_t count) {
  // A day keeps the place it has, and once all places are given no more follow. With three levels
  // and two days counted, the next day gets index 2 and the counter becomes 3; the day after gets
  // none.
  if (GetLandingLevelIndex(day, count) >= 0 || LandingPlayedDays >= static_cast<int>(count)) return;
  LandingAssignedDays.Set(KeyOf(day), LandingPlayedDays++);
  // Two fields have changed together, so the whole class is saved.
  SaveManager::SaveClass<Save>();
}

// Advertisements

int Save::GetRemainingReplayByRVLimit() { return ReplayLimit().Remaining(); }
void Save::DecreaseReplayDailyChallengeByRVLimitForToday(bool keepLastUse) { ReplayLimit().Use(keepLastUse); }
int Save::GetRemainingCoinEcoPlayOnDailyRvLimit() { return PlayOnLimit().Remaining(); }
void Save::DecreaseCoinEcoPlayOnDailyRvLimit(bool keepLastUse) { PlayOnLimit().Use(keepLastUse); }

// True once the minutes since the last use have passed, not while they run. The 1 stands where a
// remaining count goes, so the daily limit has to be asked separately.
bool Save::IsInDailyChallengeReplayRvInterval(int minutes) {
  return RvUsageData{LastFreeReplayDailyRvUsageTime, 1, minutes}.IsIntervalOver();
}

// Takes the old limits, since the new ones are already in the remote config that both objects
// read. One save covers both changes.
void Save::ChangeLimits(int playOnBefore, int replayBefore) {
  PlayOnLimit().Change(playOnBefore);
  ReplayLimit().Change(replayBefore);
  SaveManager::SaveClass<Save>();
}

// Counts

int DailyChallengeSaveHelper::GetTotalCompletedLevels() {
  const auto& states = Save::DailyChallengeLevelStates;
  return static_cast<int>(
      std::count_if(states.begin(), states.end(), [](const auto& day) { return day.second == State::Completed; }));
}

int DailyChallengeSaveHelper::GetTotalPlayedLevels() {
  const auto& states = Save::DailyChallengeLevelStates;
  return static_cast<int>(std::count_if(states.begin(), states.end(), [](const auto& day) {
    // Saved entries in other states, such as Unlocked, don't count as played.
    return day.second == State::Completed || day.second == State::Failed;
  }));
}

int DailyChallengeSaveHelper::CountInMonth(DateTime month, std::initializer_list<State> wanted) {
  const auto& states = Save::DailyChallengeLevelStates;
  return static_cast<int>(std::count_if(states.begin(), states.end(), [&](const auto& entry) {
    const DateTime day = DateTime::FromUnixSeconds(entry.first);
    // The year is compared as well, or the same month of another year would be counted too.
    return day.Year() == month.Year() && day.Month() == month.Month() &&
           std::find(wanted.begin(), wanted.end(), entry.second) != wanted.end();
  }));
}

}  // namespace Game
