#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/chest_type.h"
#include "app/reward_data.h"
#include "engine/core/date_time.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"

namespace Game {

/// How the chain lies in its popup: a tower in even weeks, a train in odd ones.
NAMED_ENUM(ChainRewardEventType, Vertical = 0, Linked = 1)

NAMED_ENUM(ChainRewardsEventState, Locked = 0, OnGoing = 1, Finished = 2)

struct ChainRewardsItemData {
  std::vector<RewardData> reward;
  /// The picture of a step that holds much.
  ChestType chestType = ChestType::Bronze;
  /// Empty: it is free.
  std::string iapProductId;

  bool IsIapProduct() const { return !iapProductId.empty(); }
  BOOST_DESCRIBE_CLASS(ChainRewardsItemData, (), (reward, chestType, iapProductId), (), ())
};

struct ChainRewardsItemConfigData {
  std::vector<ChainRewardsItemData> items;
  BOOST_DESCRIBE_CLASS(ChainRewardsItemConfigData, (), (items), (), ())
};

/// assets/data/events/chain_rewards.json
struct ChainRewardsDefaults {
  /// For even weeks, and for odd ones.
  ChainRewardsItemConfigData configOption1, configOption2;
  BOOST_DESCRIBE_CLASS(ChainRewardsDefaults, (), (configOption1, configOption2), (), ())
};

/// A step of the chain that runs. It keeps what it held when the chain began.
struct ChainRewardsEventStepData {
  int stepId = 0;
  std::string iapKey;
  ChainRewardsItemData itemData;
  bool isCollected = false;

  bool IsFree() const { return iapKey.empty(); }
  BOOST_DESCRIBE_CLASS(ChainRewardsEventStepData, (), (stepId, iapKey, itemData, isCollected), (), ())
};

struct ChainRewardsRemoteConfig {
  static inline std::string ChainRewardsEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":46}]}]})";
  static inline bool ChainRewardsEventAvailable = true;
  static inline bool ChainRewardsIsActiveForPayers = true, ChainRewardsIsActiveForNonPayers = true;
  /// The popup opens by itself every so many levels from the unlocking on, so often in a run; -1: at any level.
  static inline int ChainRewardsMaximumPopupForcedForSession = 2, ChainRewardsOfferAutoPopLevelCount = 20;
  IN_RANGE(ChainRewardsOfferAutoPopLevelCount, -1, 100000)
  /// It opens at a start of the game, then so many starts without it follow; -1: never. And so often a day.
  static inline int ChainRewardsSessionStartEnforce = 2, ChainRewardsDailyMaxSessionStartEnforce = 2;
  IN_RANGE(ChainRewardsSessionStartEnforce, -1, 100000)
  /// In the place of the game's own chains.
  static inline std::string ChainRewardsOption1Json, ChainRewardsOption2Json;
  BOOST_DESCRIBE_CLASS(ChainRewardsRemoteConfig, (),
                       (ChainRewardsEventUnlockConditionsJson, ChainRewardsEventAvailable,
                        ChainRewardsIsActiveForPayers, ChainRewardsIsActiveForNonPayers,
                        ChainRewardsMaximumPopupForcedForSession, ChainRewardsOfferAutoPopLevelCount,
                        ChainRewardsSessionStartEnforce, ChainRewardsDailyMaxSessionStartEnforce,
                        ChainRewardsOption1Json, ChainRewardsOption2Json),
                       (), ())
};

struct ChainRewardsSaveData {
  static inline bool unlocked = false;
  static inline std::vector<ChainRewardsEventStepData> eventStepData;
  static inline ChainRewardsEventState state = ChainRewardsEventState::Locked;
  /// The next Monday, local.
  static inline Engine::DateTime endDate = Engine::DateTime::Min;
  /// It was unlocked and hasn't been seen yet.
  static inline bool NotifyForUnlock = false;
  static inline bool IsAllStepsCollected = false;
  /// Starts since the popup last opened at one, and how often it did today.
  static inline int SessionStartEnforceAmount = 0, DailySessionStartEnforcedAmount = 0;
  static inline ChainRewardEventType chainRewardEventType = ChainRewardEventType::Vertical;
  /// A new chain that the player hasn't looked at.
  static inline bool NotifyFloatingButton = false;
  /// The end of the chain in which the last purchase was begun: a later chain has the same products.
  static inline Engine::DateTime ChainOfPurchase = Engine::DateTime::Min;

  static bool AreAllStepsCollected();
  /// Of the first that is left.
  static int GetCurrentStepIndex();
  /// None past the end.
  static ChainRewardsEventStepData* GetStepData(int stepIndex);
  static ChainRewardsEventStepData* GetCurrentStepData() { return GetStepData(GetCurrentStepIndex()); }
  BOOST_DESCRIBE_CLASS(ChainRewardsSaveData, (),
                       (unlocked, eventStepData, state, endDate, NotifyForUnlock, IsAllStepsCollected,
                        SessionStartEnforceAmount, DailySessionStartEnforcedAmount, chainRewardEventType,
                        NotifyFloatingButton, ChainOfPurchase),
                       (), ())
};

}  // namespace Game
