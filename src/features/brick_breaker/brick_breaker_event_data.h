#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/chests.h"
#include "engine/data/in_range.h"
#include "events/framework/mini_game_event_manager.h"
#include "features/brick_breaker/brick_breaker_stage_data.h"

namespace Game {

NAMED_ENUM(BrickBreakerTutorialStep, None = 0, Aim = 1, AfterAim = 2, DestroyAllEnemies = 3, CollectCannonBall = 4,
           ShowRewards = 5, Completed = 6)

struct BrickBreakerEventSaveData : MiniGameEventSaveData<BrickBreakerEventSaveData> {
  /// What is left of the stage in play, and how it began. None before the cycle's first play.
  static inline std::optional<BrickBreakerStageData> CurrentStageData, CurrentStageDataOriginal;
  static inline BrickBreakerTutorialStep CurrentTutorialStep = BrickBreakerTutorialStep::None;
  /// Cycles so far, this one included: each plays another set of stages.
  static inline int BrickBreakerPlayedCount = 0;
  /// Balls of each throw.
  static inline int CannonThrowAmount = 1;
  static inline bool ChestTutorialShown = false;
  /// The wave that brings the current stage has been there.
  static inline bool IsCurrentWaveShown = false;
  // For analytics: balls and throws, in the stage and in the cycle, and the tickets that the stage began with
  static inline int TotalUsedShotCountInStage = 0, TotalTriggeredCanonCountInStage = 0, CanonCountOnStageStart = 0,
                    TotalUsedShotCount = 0, TotalTriggeredCanonCount = 0;

  BOOST_DESCRIBE_CLASS(BrickBreakerEventSaveData, (MiniGameEventSaveData<BrickBreakerEventSaveData>),
                       (CurrentStageData, CurrentStageDataOriginal, CurrentTutorialStep, BrickBreakerPlayedCount,
                        CannonThrowAmount, ChestTutorialShown, IsCurrentWaveShown, TotalUsedShotCountInStage,
                        TotalTriggeredCanonCountInStage, CanonCountOnStageStart, TotalUsedShotCount,
                        TotalTriggeredCanonCount),
                       (), ())
};

struct BrickBreakerEventRemoteConfig {
  static inline std::string BrickBreakerEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":28}]}]})";
  static inline bool IsBrickBreakerEventAvailable = true;
  /// A list of `BrickBreakerStageRewardData`.
  static inline std::string BrickBreakerRewardsJson;
  static inline std::string BrickBreakerEventActiveDays = "5,6,7";
  static inline int BrickBreakerLastChanceDays = 1, BrickBreakerInitialTickets = 6;
  IN_RANGE(BrickBreakerLastChanceDays, 0, 30)
  IN_RANGE(BrickBreakerInitialTickets, 0, 1000)
  static inline int BrickBreakerNormalTicketMultiplier = 1, BrickBreakerHardTicketMultiplier = 2,
                    BrickBreakerVeryHardTicketMultiplier = 3;
  IN_RANGE(BrickBreakerNormalTicketMultiplier, 0, 100)
  IN_RANGE(BrickBreakerHardTicketMultiplier, 0, 100)
  IN_RANGE(BrickBreakerVeryHardTicketMultiplier, 0, 100)
  static inline bool EnableBackgroundMusic = true;
  /// Sets of stages, and others that replace those of the same id.
  static inline std::string BrickBreakerLevelQueue, BrickBreakerLevelQueueOverride;
  static inline bool BrickBreakerTicketToBooster = false;

  BOOST_DESCRIBE_CLASS(BrickBreakerEventRemoteConfig, (),
                       (BrickBreakerEventUnlockConditionsJson, IsBrickBreakerEventAvailable,
                        BrickBreakerRewardsJson, BrickBreakerEventActiveDays, BrickBreakerLastChanceDays,
                        BrickBreakerInitialTickets, BrickBreakerNormalTicketMultiplier,
                        BrickBreakerHardTicketMultiplier, BrickBreakerVeryHardTicketMultiplier,
                        EnableBackgroundMusic, BrickBreakerLevelQueue, BrickBreakerLevelQueueOverride,
                        BrickBreakerTicketToBooster),
                       (), ())
};

/// A chest, and the stage that it stands behind; stages count from 1.
struct BrickBreakerStageRewardData {
  int stageNumber = 0;
  ChestData chestData;
  BOOST_DESCRIBE_CLASS(BrickBreakerStageRewardData, (), (stageNumber, chestData), (), ())
};
JSON_NAMES(BrickBreakerStageRewardData, "sn", "cd")

struct BrickBreakerRewardsDataDefaults {
  std::string configJson;
  BOOST_DESCRIBE_CLASS(BrickBreakerRewardsDataDefaults, (), (configJson), (), ())
};

struct BrickBreakerStageOrderScriptableObjectScript {
  std::string stageIdOrder;
  BOOST_DESCRIBE_CLASS(BrickBreakerStageOrderScriptableObjectScript, (), (stageIdOrder), (), ())
};

}  // namespace Game
