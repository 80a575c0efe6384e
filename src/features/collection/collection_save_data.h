#pragma once

#include "features/collection/collection_config.h"

namespace Game {

struct CollectionElementItemSaveData {
  CollectionElementRewardConfig rewardConfig;
  bool notified = false;
  BOOST_DESCRIBE_CLASS(CollectionElementItemSaveData, (), (rewardConfig, notified), (), ())
};

/// What the player has achieved.
struct CollectionSaveData {
  using UnlockType = CollectionElementUnlockType;
  using ProgressMap = Engine::OrderedMap<std::string, int>;
  using RewardsByType = Engine::OrderedMap<UnlockType, std::vector<CollectionElementRewardConfig>>;

  /// Per achievement: "amount", or one number for each named thing or rank.
  static inline Engine::OrderedMap<UnlockType, ProgressMap> CollectionElementProgressDict;
  static inline Engine::OrderedMap<UnlockType, std::vector<CollectionElementItemSaveData>>
      EarnedCollectionElementItemDict;
  /// Not yet shown to the player.
  static inline RewardsByType WaitingToNotifyEarnedRewardDict;

  /// What the present round of the funfair brings, and which round that is.
  static inline std::string currentCarnivalCatchTargetId;
  static inline int carnivalCatchLastUpdatedJoinCount = 0;

  /// False when it was there already.
  static bool TryAddEarnedReward(UnlockType type, const CollectionElementRewardConfig& reward);
  static void RemoveEarnedReward(UnlockType type, const CollectionElementRewardConfig& reward);
  /// Whatever it was earned by.
  static bool IsRewardUnlocked(const CollectionElementRewardConfig& reward);
  static int GetTotalEarnedRewardCount();

  BOOST_DESCRIBE_CLASS(CollectionSaveData, (),
                       (CollectionElementProgressDict, EarnedCollectionElementItemDict,
                        WaitingToNotifyEarnedRewardDict, currentCarnivalCatchTargetId,
                        carnivalCatchLastUpdatedJoinCount),
                       (), ())
};

}  // namespace Game
