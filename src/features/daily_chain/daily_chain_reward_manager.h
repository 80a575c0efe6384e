#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/i_manager.h"
#include "app/reward_data.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "events/framework/event_claims.h"

namespace Game {

/// Rewards that are given together.
struct DailyChainRewardItemData {
  std::vector<RewardData> items;
  BOOST_DESCRIBE_CLASS(DailyChainRewardItemData, (), (items), (), ())
};

/// The rewards of a day: first the free gift, then the links of the chain.
struct DailyChainRewardData {
  std::vector<DailyChainRewardItemData> rewards;
  BOOST_DESCRIBE_CLASS(DailyChainRewardData, (), (rewards), (), ())
};
using DailyChainRewardDays = std::vector<DailyChainRewardData>;

/// The days that the game brings along, from Sunday on; others where the multiplier is given for a time.
struct DailyChainRewardsDefaults {
  DailyChainRewardDays config, configWithMultBooster;
  BOOST_DESCRIBE_CLASS(DailyChainRewardsDefaults, (), (config, configWithMultBooster), (), ())
};

struct DailyChainRewardRemoteConfig {
  static inline std::string DailyChainRewardUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":10}]}]})";
  static inline bool DailyChainRewardAvailable = true;
  /// In the place of the game's own days.
  static inline std::string DailyChainRewardConfigJson, DailyChainRewardConfigWithMultBoosterJson;
  /// Seconds between two free gifts.
  static inline int FreeGiftCooldown = 3600;
  static inline bool IsDailyRewardFirstSessionPopup = true;
  BOOST_DESCRIBE_CLASS(DailyChainRewardRemoteConfig, (),
                       (DailyChainRewardUnlockConditionsJson, DailyChainRewardAvailable, DailyChainRewardConfigJson,
                        DailyChainRewardConfigWithMultBoosterJson, FreeGiftCooldown,
                        IsDailyRewardFirstSessionPopup),
                       (), ())
};

struct DailyChainRewardSaveData {
  static inline bool Unlocked = false;
  static inline bool IsUnlockPopupShown = false;
  /// The day of the claims. All times are local.
  static inline Engine::DateTime CurrentDate = Engine::DateTime::Min;
  static inline Engine::DateTime NextFreeRewardAvailableDate = Engine::DateTime::Min;
  /// By link.
  static inline std::vector<bool> ClaimedRewards;
  static inline bool IsFreeRewardClaimedToday = false;
  BOOST_DESCRIBE_CLASS(DailyChainRewardSaveData, (),
                       (Unlocked, IsUnlockPopupShown, CurrentDate, NextFreeRewardAvailableDate, ClaimedRewards,
                        IsFreeRewardClaimedToday),
                       (), ())
};

/// Every day a chain of rewards, collected one after the other, and a free gift now and then. What isn't collected
/// by midnight is lost.
class DailyChainRewardManager : public Engine::Component, public IManager, public UnlockableFeature {
 public:
  /// The popup was open in this run.
  bool IsPopupShownToday = false;
  /// Where the next rewards fly from, in parts of the screen.
  Engine::Vec2 RewardPlace = RewardSignalMeta::DefaultPosition;

  /// How many links today has.
  int LinkCount() const;
  const std::vector<RewardData>& FreeReward() const { return Entry(0); }
  const std::vector<RewardData>& LinkReward(int link) const { return Entry(link + 1); }
  static bool IsLinkClaimed(int link) {
    return EventClaims::IsClaimed(DailyChainRewardSaveData::ClaimedRewards, link);
  }
  /// The first one, and whichever follows one that was collected.
  static bool IsLinkOpen(int link) { return !IsLinkClaimed(link) && (link == 0 || IsLinkClaimed(link - 1)); }
  static DiffInfo Why(int step);

  static bool IsFreeRewardAvailable();
  /// When there is a free gift again: midnight brings one too.
  static Engine::DateTime GetNextAvailableFreeRewardVisualDate();
  static bool IsAnyRewardClaimedToday();
  /// False when it isn't there yet.
  bool ClaimFreeReward();

  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 protected:
  FeatureUnlock Unlocking() const override {
    return {DailyChainRewardSaveData::Unlocked, DailyChainRewardRemoteConfig::DailyChainRewardAvailable,
            DailyChainRewardRemoteConfig::DailyChainRewardUnlockConditionsJson};
  }

 private:
  void PickDay();
  /// A day that was begun stays so, also when the device's clock is set back.
  void RefreshOnNewDay();
  /// True when something was wrong.
  static bool CorrectTimes();
  void OnLinkPaid(int link);
  const std::vector<RewardData>& Entry(int index) const;
  void Grant(int entry, int step) const;
  void StartFreeGiftTimer();
  Engine::Task<> WaitForFreeGift();

  const DailyChainRewardsDefaults* dailyChainRewardsDefaults = nullptr;
  DailyChainRewardData today;
  Engine::Routine freeGiftTimer;
  BOOST_DESCRIBE_CLASS(DailyChainRewardManager, (), (), (), (dailyChainRewardsDefaults))
};

}  // namespace Game
