#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/date_time.h"
#include "engine/core/random.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"

namespace Game {

/// `Requested`: the player was invited and hasn't answered. `NotStarted`: never yet, or the last one was put away.
NAMED_ENUM(RaceState, OnGoing = 0, Finished = 1, RewardClaimed = 2, NotStarted = 3, Rejected = 4, Requested = 5)

/// How an opponent spends the race; see assets/data/events/race_bots.json.
NAMED_ENUM(RaceBotType, Loser = 0, LateBoomer = 1, Casual = 2, RewardRunner = 3, Winner = 4)

/// Somebody who races.
struct RaceAttendantInfo {
  static constexpr int PlayerId = 1;

  float point = 0;
  std::string playerName;
  int id = PlayerId;
  /// Which lane they drive in: 0 for the player, 1 to 4 for the others.
  int spriteIndex = 0;
  bool isPlayer = true;
  /// When they reached the target; `Min` until then.
  Engine::DateTime finishTime = Engine::DateTime::Min;

  int Score() const { return Engine::RoundToInt(point); }
  bool HasFinished() const { return finishTime > Engine::DateTime::Min; }
  bool operator==(const RaceAttendantInfo&) const = default;
  BOOST_DESCRIBE_CLASS(RaceAttendantInfo, (), (point, playerName, id, spriteIndex, isPlayer, finishTime), (), ())
};

struct RaceBotInfo : RaceAttendantInfo {
  RaceBotType botType = RaceBotType::Winner;
  int initialPoint = 0, targetPoint = 0;
  int profileFrame = 0, profileAvatar = 0;
  BOOST_DESCRIBE_CLASS(RaceBotInfo, (RaceAttendantInfo),
                       (botType, initialPoint, targetPoint, profileFrame, profileAvatar), (), ())
};

struct RaceRemoteConfig {
  static constexpr const char* ShippedRewards =
      R"([{"itemType":0, "amount":100, "countType":0},{"itemType":0, "amount":50, "countType":0},)"
      R"({"itemType":0, "amount":25, "countType":0}])";

  static inline std::string LevelRaceUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":12}]}]})";
  static inline bool LevelRaceAvailable = true;
  static inline int LevelRaceDurationInSeconds = 7200;
  IN_RANGE(LevelRaceDurationInSeconds, 60, 7 * 86400)
  /// Won levels.
  static inline int LevelRaceTargetProgress = 10;
  IN_RANGE(LevelRaceTargetProgress, 1, 1000)
  /// The last place that wins something.
  static inline int LevelRaceRewardMinimumRank = 3;
  /// Who said no is asked again after so many story levels.
  static inline int AutoPopLevelRaceJoinLevelCount = 20;
  /// 0: free, 1: for a ziri-za or an advertisement, 2: for gold.
  static inline int LevelRaceEntryType = 0, LevelRaceEntryCost = 50;
  /// Unlimited lives for who joins free of charge.
  static inline int LevelRaceJoinInfiniteHealthMinutes = 0;
  static inline std::string LevelRaceRewardsJson = ShippedRewards;
  /// By type, in points and in percent of the target; see `RandomizedFactors`.
  static inline std::string LevelRaceBotInitialPointsJson =
      R"({"winnerMin":0,"winnerMax":0,"rRunnerMin":0,"rRunnerMax":0,"casualMin":0,"casualMax":0,)"
      R"("lBoomerMin":0,"lBoomerMax":0})";
  static inline std::string LevelRaceBotTargetPointsJson =
      R"({   "winnerMin": 100,   "winnerMax": 100,   "rRunnerMin": 100,   "rRunnerMax": 100,   "casualMin": 40,)"
      R"(   "casualMax": 100,   "lBoomerMin": 10,   "lBoomerMax": 70 })";

  /// By place. What can't be read is as it was shipped.
  static std::vector<RewardData> RewardsList();
  BOOST_DESCRIBE_CLASS(RaceRemoteConfig, (),
                       (LevelRaceUnlockConditionsJson, LevelRaceAvailable, LevelRaceDurationInSeconds,
                        LevelRaceTargetProgress, LevelRaceRewardMinimumRank, AutoPopLevelRaceJoinLevelCount,
                        LevelRaceEntryType, LevelRaceEntryCost, LevelRaceJoinInfiniteHealthMinutes,
                        LevelRaceRewardsJson, LevelRaceBotInitialPointsJson, LevelRaceBotTargetPointsJson),
                       (), ())
};

/// Times are UTC.
struct RaceSaveData {
  static inline bool unlocked = false;
  static inline RaceState state = RaceState::NotStarted;
  static inline Engine::DateTime raceStartDate = Engine::DateTime::Min, raceEndDate = Engine::DateTime::Min;
  /// Of the race that runs, whatever the remote values say by now.
  static inline float raceDurationInSeconds = 0;
  static inline int targetProgress = 0;
  static inline std::vector<RaceBotInfo> bots;
  static inline RaceAttendantInfo attendant;
  /// Everybody, the first in front.
  static inline std::vector<RaceAttendantInfo> sortedAttendantInfos;
  /// How many story levels had been played when the player was last asked, or joined.
  static inline std::int64_t firstRequestedLevelBeforeJoin = 0;
  static inline bool isJoinablePopupShowed = false;
  /// The player's place on the board when it was last looked at, from 0.
  static inline int _lastSeenPlayerAttendantIndex = 0;
  static inline std::int64_t CurrentEventId = -1;
  static inline bool IsJoinSent = false;

  static void Save();
  /// From 0; -1 before any race.
  static int PlayerIndex();
  /// None for the player.
  static const RaceBotInfo* FindBot(int id);
  /// Who has more points; with as many, who hasn't arrived yet; then who arrived first. The player stands before
  /// the others.
  static void ReSortAttendantInfos();
  static bool IsTopThreeFinished();

  BOOST_DESCRIBE_CLASS(RaceSaveData, (),
                       (unlocked, state, raceStartDate, raceEndDate, raceDurationInSeconds, targetProgress, bots,
                        attendant, sortedAttendantInfos, firstRequestedLevelBeforeJoin, isJoinablePopupShowed,
                        _lastSeenPlayerAttendantIndex, CurrentEventId, IsJoinSent),
                       (), ())
};

}  // namespace Game
