#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Game {

NAMED_ENUM(DailyChallengeLevelState, Locked = 0, Unlocked = 1, Completed = 2, Failed = 3, Rewarded = 4, None = 100)

/// The calendar. Days and months are kept by the Unix seconds of their beginning, whatever the time zone.
struct DailyChallengeSaveData {
  using Day = Engine::DateTime;

  static inline bool unlocked = false;
  static inline Day UnlockDate, MaxPlayableDate;
  static inline Engine::OrderedMap<std::int64_t, DailyChallengeLevelState> DailyChallengeLevelStates;
  /// By month the numbers of won days whose reward was given.
  static inline Engine::OrderedMap<std::int64_t, std::vector<int>> ClaimedRewardsByYearMonth;
  /// The first days that are ever played have levels of their own: by day its place among them.
  static inline Engine::OrderedMap<std::int64_t, int> LandingAssignedDays;
  static inline int LandingPlayedDays = 0;
  static inline int RemainingCoinEcoPlayOnDailyRvLimit = 0, RemainingLastFreeReplayByRVDailyLimit = 0;
  static inline Day LastPlayOnDailyRvLimitResetTime = Day::Min, LastFreeReplayByRVDailyLimitResetTime = Day::Min;
  static inline Day LastPlayOnDailyRvUsageTime = Day::Min, LastFreeReplayDailyRvUsageTime = Day::Min;
  static inline int FirstSessionGivenRewardCount = 0;
  /// 0: none.
  static inline std::int64_t LastPlayingLevel = 0;
  static inline bool IsDailyChallengeTodayShown = false;
  static inline Day LastActiveDay;
  static inline Engine::OrderedMap<int, bool> RewardsClaimStatus;
  static inline bool IsUnlockedPopupShowed = false;
  /// Seconds played in the level that runs.
  static inline int LevelTime = 0;

  // Days
  /// Also of a day that was never played: today's waits, later ones are locked, earlier ones were missed.
  static DailyChallengeLevelState GetDailyChallengeLevelState(Day day);
  /// A won day stays won.
  static void SetDailyChallengeLevelState(Day day, DailyChallengeLevelState to);
  static bool IsToday(Day day);
  /// The last day of this month that can be played; tomorrow when there is none.
  static Day GetLastPlayableDate();
  static void ResetSessionData() { LevelTime = 0; }

  // Rewards
  static void SetRewardClaimedStatus(int position, bool claimed);

  // Landing levels; below 0: the day has none
  static int GetLandingLevelIndex(Day day, std::size_t landingLevelCount);
  static void AddLanding(Day day, std::size_t landingLevelCount);

  // Advertisements
  static int GetRemainingReplayByRVLimit();
  static void DecreaseReplayDailyChallengeByRVLimitForToday(bool dontUpdateLastUsageTime);
  static bool IsInDailyChallengeReplayRvInterval(int minutes);
  static int GetRemainingCoinEcoPlayOnDailyRvLimit();
  static void DecreaseCoinEcoPlayOnDailyRvLimit(bool dontUpdateLastUsageTime);
  /// The limits of a day were others until now.
  static void ChangeLimits(int playOnBefore, int replayBefore);

  BOOST_DESCRIBE_CLASS(DailyChallengeSaveData, (),
                       (unlocked, UnlockDate, MaxPlayableDate, DailyChallengeLevelStates, ClaimedRewardsByYearMonth,
                        LandingAssignedDays, LandingPlayedDays, RemainingCoinEcoPlayOnDailyRvLimit,
                        RemainingLastFreeReplayByRVDailyLimit, LastPlayOnDailyRvLimitResetTime,
                        LastFreeReplayByRVDailyLimitResetTime, LastPlayOnDailyRvUsageTime,
                        LastFreeReplayDailyRvUsageTime, FirstSessionGivenRewardCount, LastPlayingLevel,
                        IsDailyChallengeTodayShown, LastActiveDay, RewardsClaimStatus, IsUnlockedPopupShowed,
                        LevelTime),
                       (), ())
};

/// Questions about what was saved.
struct DailyChallengeSaveHelper {
  /// Of all months.
  static int GetTotalCompletedLevels();
  /// Won or lost, of all months.
  static int GetTotalPlayedLevels();
  static int CountInMonth(Engine::DateTime month, std::initializer_list<DailyChallengeLevelState> states);
  static bool CanShowUnlockPopup() {
    return DailyChallengeSaveData::unlocked && !DailyChallengeSaveData::IsUnlockedPopupShowed;
  }
};

}  // namespace Game
