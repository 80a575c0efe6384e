#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/chests.h"
#include "engine/data/record.h"

namespace Game {

struct MiniGameStageRewardData {
  std::vector<RewardData> rewards;
  BOOST_DESCRIBE_CLASS(MiniGameStageRewardData, (), (rewards), (), ())
};
JSON_NAMES(MiniGameStageRewardData, "r")

/// The prizes of a cycle: one entry for each stage, and the chest behind the last.
struct MiniGameRewardsData {
  std::vector<MiniGameStageRewardData> stageRewards;
  ChestRewardsData chestRewards;

  int StageCount() const { return static_cast<int>(stageRewards.size()); }
  /// Nothing for a stage that doesn't exist.
  std::vector<RewardData> OfStage(int stage) const;

  /// In this order: the remote text, which may be empty or broken; what the game brings along. There are two of
  /// each, the second for players who are offered the multiplier.
  static MiniGameRewardsData Choose(std::string_view remoteJson, std::string_view remoteJsonWithMultiplier,
                                    const struct MiniGameRewardsDataDefaults& defaults);
  BOOST_DESCRIBE_CLASS(MiniGameRewardsData, (), (stageRewards, chestRewards), (), ())
};
JSON_NAMES(MiniGameRewardsData, "sr", "cr")

/// The base of a game's data asset with its prizes.
struct MiniGameRewardsDataDefaults {
  std::string configJson, configJsonWithMultiplier;

  /// For this player.
  const std::string& Config() const;
  BOOST_DESCRIBE_CLASS(MiniGameRewardsDataDefaults, (), (configJson, configJsonWithMultiplier), (), ())
};

}  // namespace Game
