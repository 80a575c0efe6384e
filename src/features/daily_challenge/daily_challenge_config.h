#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "app/reward_data.h"
#include "level/core/play_on_config.h"

namespace Game {

/// The board of a day, and how many seconds it may take.
struct DailyLevelInfo {
  std::string levelId;
  int levelTime = 0;
  BOOST_DESCRIBE_CLASS(DailyLevelInfo, (), (levelId, levelTime), (), ())
};

/// Due when so many days of a month are won: a chest, or a single reward.
struct DailyChallengeRewardData {
  int targetLevel = 0;
  std::vector<RewardData> chestRewardData;
  std::optional<Game::ChestType> chestType;
  std::optional<RewardData> rewardData;

  bool IsChest() const { return chestType.has_value(); }
  /// Targets beyond a short month fall on its last day.
  int TargetIn(int daysOfMonth) const;
  BOOST_DESCRIBE_CLASS(DailyChallengeRewardData, (), (targetLevel, chestRewardData, chestType, rewardData), (), ())
};

/// What the game ships with, as texts of the same form as the remote values.
struct DailyChallengeDataSO {
  std::string landingLevelOrderJson, levelOrderQueueJson, playOnConfigsJson, rewardsJson, firstSpecialRewardJson,
      queueOrderArrStr;
  BOOST_DESCRIBE_CLASS(DailyChallengeDataSO, (),
                       (landingLevelOrderJson, levelOrderQueueJson, playOnConfigsJson, rewardsJson,
                        firstSpecialRewardJson, queueOrderArrStr),
                       (), ())
};

struct DailyChallengeRemoteConfig {
  static inline bool DailyChallengeAvailable = true;
  static inline std::string DailyChallengeUnlockCondition = R"({"or":[{"and":[{"type":"0","count":32}]}]})";
  /// Seconds that a continue gives back.
  static inline int DailyChallengePlayOnTime = 60;
  static inline int DailyChallengeOldReplayLevelCoin = 100, DailyChallengeTodayReplayLevelCoin = 100;
  static inline int DailyChallengePlayOnCost = 250;
  static inline bool DailyChallengeTodayFreeReplay = true;
  /// A day, for an advertisement each.
  static inline int DailyChallengePlayOnRV = 0, DailyChallengeReplayLevelRvDailyLimit = 1;
  static inline int DailyChallengeTodayLevelRvDailyLimit = 1;
  static inline int DailyChallengeCoinRewardAmount = 10, DailyChallengeCoinRewardMultipler = 2;
  static inline int DailyChallengePlayOnRvDailyLimitMinutes = 0, DailyChallengeReplayRvDailyLimitMinutes = 0;
  // In the place of what the game ships with; empty: nothing
  static inline std::string DailyChallengePlayOnConfigs, DailyChallengeLandingLevelOrderJson;
  /// Lists by the number of the queue that they replace.
  static inline std::string DailyChallengeLevelQueueOverrideJson;
  /// "0,2,1": January has queue 0, February queue 2.
  static inline std::string DailyChallengeQueueOrder;
  static inline std::string DailyChallengeRewardsJson, DailyChallengeFirstSpecialRewardJson;

  BOOST_DESCRIBE_CLASS(DailyChallengeRemoteConfig, (),
                       (DailyChallengeAvailable, DailyChallengeUnlockCondition, DailyChallengePlayOnTime,
                        DailyChallengeOldReplayLevelCoin, DailyChallengeTodayReplayLevelCoin,
                        DailyChallengePlayOnCost, DailyChallengeTodayFreeReplay, DailyChallengePlayOnRV,
                        DailyChallengeReplayLevelRvDailyLimit, DailyChallengeTodayLevelRvDailyLimit,
                        DailyChallengeCoinRewardAmount, DailyChallengeCoinRewardMultipler,
                        DailyChallengePlayOnRvDailyLimitMinutes, DailyChallengeReplayRvDailyLimitMinutes,
                        DailyChallengePlayOnConfigs, DailyChallengeLandingLevelOrderJson,
                        DailyChallengeLevelQueueOverrideJson, DailyChallengeQueueOrder, DailyChallengeRewardsJson,
                        DailyChallengeFirstSpecialRewardJson),
                       (), ())
};

/// The levels and rewards of the daily challenge, as the remote values and the shipped ones make them together.
class DailyChallengeConfigHelper {
 public:
  static void Initialize(const DailyChallengeDataSO& defaults);
  /// Chooses the levels of the month that the device's clock shows.
  static void UpdateLevelOrderList();
  /// For the debug panel: one of the shipped queues, whatever the month is.
  static void ChangeLevelQueueFromSR(int index);
  static void Dispose();

  static const std::vector<DailyChallengeRewardData>& RewardsList() { return rewards; }
  static const std::vector<DailyLevelInfo>& LandingLevelOrderList() { return landingLevels; }
  static const std::vector<DailyLevelInfo>& LevelOrderList() { return monthLevels; }
  static const std::vector<PlayOnConfigs>& PlayOnConfigList() { return playOnConfigs; }
  /// What the chest at so many won days of a month holds beside its own, until it was given once. None: nothing.
  static const DailyChallengeRewardData* FindSpecialRewards(int completed, int daysOfMonth);

 private:
  using Levels = std::vector<DailyLevelInfo>;

  static void OverrideQueues();
  static void ReadQueueOrder(const std::string& text);

  static inline std::vector<DailyChallengeRewardData> rewards, specialRewards;
  static inline Levels landingLevels, monthLevels;
  static inline std::vector<Levels> shippedQueues, queues;
  static inline std::vector<int> queueOrder;
  static inline std::vector<PlayOnConfigs> playOnConfigs;
  /// For which `monthLevels` were chosen.
  static inline int currentMonth = 0;
  static inline bool isInitialized = false;
};

}  // namespace Game
