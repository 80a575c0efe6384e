#pragma once

#include "level/modes/story_based_manager.h"

namespace Game {

struct StoryBasedRemoteConfig {
  static inline std::string StoryBasedLevelQueueJson, StoryBasedABLevelOverridesJson;
  static inline int NormalLevelCoinReward = 10, HardLevelCoinReward = 20, VeryHardLevelCoinReward = 40;
  static inline std::string HardTagLevels, VeryHardTagLevels;
  static inline int RewardedGoldMultiplier = 2;

  static int GetRewardAmountByLevelDifficulty(LevelDifficulty difficulty);

  BOOST_DESCRIBE_CLASS(StoryBasedRemoteConfig, (),
                       (StoryBasedLevelQueueJson, StoryBasedABLevelOverridesJson, NormalLevelCoinReward,
                        HardLevelCoinReward, VeryHardLevelCoinReward, HardTagLevels, VeryHardTagLevels,
                        RewardedGoldMultiplier),
                       (), ())
};

/// The story: level after level of its queue.
class StoryBasedLevelManager : public StoryBasedManager {
 public:
  int CompletedLevelCount() const override;
  int RewardedGoldMultiplier() const override { return StoryBasedRemoteConfig::RewardedGoldMultiplier; }
  void OnRemoteConfigLoaded() override;
  int GetRewardAmountByLevelDifficulty() const override;

  /// None for who has come further than a queue that became shorter: they have finished the story until it is
  /// longer again.
  int RemainingLevelCount() const;
  bool IsCompleted() const { return RemainingLevelCount() == 0; }
  /// Off while everything is played and the league goes on.
  bool Active() const { return active; }
  void SetActivity(bool to) { active = to; }

 protected:
  void OnCreate() override;
  RemoteQueue Remote() const override;
  int Cycle() const override;
  int Stage() const override;

 private:
  /// For the debug panel: everything is played.
  void SetLevelToEnd() const;

  bool active = false;
  BOOST_DESCRIBE_CLASS(StoryBasedLevelManager, (StoryBasedManager), (), (), ())
};

}  // namespace Game
