#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/reward_data.h"
#include "app/unlock_conditions.h"
#include "engine/data/ordered_map.h"

namespace Game {

struct EpisodeConfig {
  /// Also that of its level.
  std::string id;
  /// Episodes of the same series that come first.
  std::vector<std::string> blockingEpisodeIds;
  BOOST_DESCRIBE_CLASS(EpisodeConfig, (), (id, blockingEpisodeIds), (), ())
};

struct SerieConfig {
  std::string id;
  /// In coins, as it is now.
  int purchaseAmount = 0;
  UnlockConditionsToBeOrd unlockCondition;
  /// In the order in which they are played.
  std::vector<EpisodeConfig> episodes;
  /// For completing it.
  std::vector<RewardData> rewards;

  /// Those that are named come first.
  void SetEpisodeOrder(const std::vector<std::string>& ids);
  /// From 0; -1: it isn't there.
  int IndexOf(const std::string& episodeId) const;
  BOOST_DESCRIBE_CLASS(SerieConfig, (), (id, purchaseAmount, unlockCondition, episodes, rewards), (), ())
};

struct MultipleSeriesConfig {
  bool isActive = true;
  UnlockConditionsToBeOrd unlockCondition;
  std::vector<std::string> seriesOrder;
  float discountPercentage = 0;
  BOOST_DESCRIBE_CLASS(MultipleSeriesConfig, (), (isActive, unlockCondition, seriesOrder, discountPercentage), (),
                       ())
};

/// The series that the game knows.
struct MultipleSeriesConfigDefaultsSO {
  MultipleSeriesConfig multipleSeriesConfig;
  std::vector<SerieConfig> serieConfigs;
  BOOST_DESCRIBE_CLASS(MultipleSeriesConfigDefaultsSO, (), (multipleSeriesConfig, serieConfigs), (), ())
};

/// Series of levels beside the story, from a level on.
struct MultipleSeriesRemoteConfig {
  /// Of the whole mode, and of each series.
  static inline std::string MultipleSeriesUnlockConditionJson = R"({"or":[{"and":[{"type":0,"count":11}]}]})";
  static inline bool MultipleSeriesActive = true;
  /// A list of ids in the place of the game's own.
  static inline std::string MultipleSeriesOrderJson;
  static inline float MultipleSeriesDiscountPercentage = 0;
  /// Coins for completing a series; below 1 there are none.
  static inline int IsFinishCoinRewardActive = 50;
  /// Coins for every other episode, and what an advertisement makes of them.
  static inline int MultipleSerieInBetweenReward = 10, MultipleSerieInBetweenRewardMultiplier = 2;
  /// A list of those that stand before all others.
  static inline bool SerieOrderOverrideActive = false;
  static inline std::string SerieOrderOverrideJson;
  /// Coins for reaching them.
  static inline int MultipleSeriesUnlockReward = 0;
  BOOST_DESCRIBE_CLASS(MultipleSeriesRemoteConfig, (),
                       (MultipleSeriesUnlockConditionJson, MultipleSeriesActive, MultipleSeriesOrderJson,
                        MultipleSeriesDiscountPercentage, IsFinishCoinRewardActive, MultipleSerieInBetweenReward,
                        MultipleSerieInBetweenRewardMultiplier, SerieOrderOverrideActive, SerieOrderOverrideJson,
                        MultipleSeriesUnlockReward),
                       (), ())
};

/// What series cost and bring. Lists hold objects with an "id" and a "value".
struct SerieRemoteConfig {
  static inline int SerieDefaultCost = 350;
  /// "350|3,400|-1": the first three cost 350, all later ones 400.
  static inline std::string SerieCoinCostSequence = "350|3,400|3,500|3,600|3,700|3,800|3,900|3,1000|-1";
  static inline bool SerieCostSequenceActive = true;
  /// These count only without the sequence.
  static inline bool SeriePurchaseOverrideActive = false, SerieRewardsOverrideActive = false;
  static inline std::string EpisodeOrderOverrideJson, SeriePurchaseOverrideJson, SerieRewardsOverrideJson;
  static inline std::string EpisodeBlockingEpisodeIdsOverrideJson;
  BOOST_DESCRIBE_CLASS(SerieRemoteConfig, (),
                       (SerieDefaultCost, SerieCoinCostSequence, SerieCostSequenceActive,
                        SeriePurchaseOverrideActive, SerieRewardsOverrideActive, EpisodeOrderOverrideJson,
                        SeriePurchaseOverrideJson, SerieRewardsOverrideJson, EpisodeBlockingEpisodeIdsOverrideJson),
                       (), ())
};

/// The series as they are offered now: what the game ships with, changed by the remote values.
class MultipleSeriesConfigHelper {
 public:
  static void SetSeriesBasedConfigs(const MultipleSeriesConfigDefaultsSO& shipped);
  /// Prices follow the number of series that were bought; coins for completing one follow its price.
  static void SetPurchaseCostAndRewards();
  static void Dispose();

  static const MultipleSeriesConfig& GetMultipleSeriesConfig() { return config; }
  /// While series are switched off, only those that were bought.
  static const std::vector<std::string>& SeriesOrder() { return config.seriesOrder; }
  static bool IsSerieActiveInQueue(const std::string& serieId);
  static const SerieConfig* FindSerie(const std::string& serieId) { return series.Find(serieId); }
  static const Engine::OrderedMap<std::string, SerieConfig>& SerieConfigsDict() { return series; }

  /// From 0; -1: it isn't there.
  static int GetEpisodeIndexInSerie(const std::string& serieId, const std::string& episodeId);
  static int EpisodeCount(const std::string& serieId);
  /// Empty after the last.
  static std::string GetNextAfterGivenId(const std::string& serieId, const std::string& episodeId);
  static std::string GetSerieIdFromEpisodeId(const std::string& episodeId);
  static int GetTotalEpisodeCount();

  /// The level of the story that unlocks them.
  static int UnlockLevel();
  /// The story still leads there; else it takes a day to come, or whatever else was set.
  static bool UnlocksAtLevel();
  /// What a locked one says; "LEVEL" is the last level before it.
  static const char* LockedTerm() { return UnlocksAtLevel() ? "Series/UnlocksAt" : "Common/ComingSoon"; }

 private:
  static void SetOrder();
  static void SetEpisodes();
  /// Of the next one that is bought.
  static int GetSerieCostBySequenceConfig();

  static inline const MultipleSeriesConfigDefaultsSO* defaults = nullptr;
  static inline MultipleSeriesConfig config;
  static inline Engine::OrderedMap<std::string, SerieConfig> series;
};

}  // namespace Game
