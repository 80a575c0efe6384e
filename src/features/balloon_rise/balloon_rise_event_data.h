#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"

namespace Game {

/// `FinishSuccess` lasts until the days of the ride are over.
NAMED_ENUM(BalloonRiseEventState, Locked = 0, AvailableForJoining = 1, OnGoing = 2, FinishSuccess = 3,
           NotAvailable = 4)

/// A stretch of the way up, and the chest on the balcony at its end.
struct BalloonRiseRemoteData {
  /// Won levels since the ground; more with every stage.
  int target = 0;
  bool isCheckpoint = false;
  std::vector<RewardData> rewards;
  BOOST_DESCRIBE_CLASS(BalloonRiseRemoteData, (), (target, isCheckpoint, rewards), (), ())
};
using BalloonRiseRemoteDatas = std::vector<BalloonRiseRemoteData>;

/// The stages that the game brings along.
struct BalloonRiseEventDefaults {
  BalloonRiseRemoteDatas config, configWithMultBooster;
  BOOST_DESCRIBE_CLASS(BalloonRiseEventDefaults, (), (config, configWithMultBooster), (), ())
};

struct BalloonRiseEventRemoteConfigs {
  static inline std::string BalloonRiseEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":23}]}]})";
  static inline bool BalloonRiseEventAvailable = true;
  /// Monday is 1, in the order in which they follow each other.
  static inline std::string BalloonRiseEventActiveDays = "5,6,7,1,2,3,4";
  /// So many closed chests open the popup by themselves, so often a day.
  static inline int BalloonRisePopupAutoPopRewardInterval = 3, BalloonRisePopupDailyAutoPopLimit = 1;
  /// From so many chests on they can be opened all at once.
  static inline int BalloonRisePopupClaimAllRequirement = 3;
  /// In the place of the game's own stages; the second one while the multiplier can't be seen before a level.
  static inline std::string BalloonRiseConfigJson, BalloonRiseConfigWithMultBoosterJson;
  BOOST_DESCRIBE_CLASS(BalloonRiseEventRemoteConfigs, (),
                       (BalloonRiseEventUnlockConditionsJson, BalloonRiseEventAvailable, BalloonRiseEventActiveDays,
                        BalloonRisePopupAutoPopRewardInterval, BalloonRisePopupDailyAutoPopLimit,
                        BalloonRisePopupClaimAllRequirement, BalloonRiseConfigJson,
                        BalloonRiseConfigWithMultBoosterJson),
                       (), ())
};

/// Dates are UTC.
struct BalloonRiseEventSaveData {
  static inline bool unlocked = false;
  static inline BalloonRiseEventState currentState = BalloonRiseEventState::Locked;
  static inline Engine::DateTime startDate = Engine::DateTime::Min, endDate = Engine::DateTime::Min;
  /// Stages that are done; levels won since then; levels won in a row, over all stages.
  static inline int currentCheckPointStage = 0, currentCheckPointProgress = 0, currentWinStreakAmount = 0;
  static inline BalloonRiseRemoteDatas currentRemoteData;
  static inline int claimedRewardCount = 0;
  static inline std::int64_t lastJointEventId = 0;
  static inline int eventJoinCount = 0;
  static inline bool isInfoTutorialEverShown = false, IsJoinPopupEverShown = false;
  static inline Engine::DateTime lastPopupAutoPopDate = Engine::DateTime::Unset;
  static inline int PopupDailyAutoPopCount = 0, LastPopupAutoPopSessionId = 0;
  static inline bool IsSuccessPopupShown = false;
  static inline std::vector<bool> ClaimedRewards;

  static void Save();
  /// How often the popup has opened by itself since the last reset.
  static int AutoPopCountToday();
  static int StageCount() { return static_cast<int>(currentRemoteData.size()); }
  /// Won levels between the ground and the end of that many stages.
  static int TargetOf(int stages);
  /// What it takes to pass the stage; 0 above the last one.
  static int LevelsOf(int stage) { return TargetOf(stage + 1) - TargetOf(stage); }

  BOOST_DESCRIBE_CLASS(BalloonRiseEventSaveData, (),
                       (unlocked, currentState, startDate, endDate, currentCheckPointStage,
                        currentCheckPointProgress, currentWinStreakAmount, currentRemoteData, claimedRewardCount,
                        lastJointEventId, eventJoinCount, isInfoTutorialEverShown, IsJoinPopupEverShown,
                        lastPopupAutoPopDate, PopupDailyAutoPopCount, LastPopupAutoPopSessionId,
                        IsSuccessPopupShown, ClaimedRewards),
                       (), ())
};

}  // namespace Game
