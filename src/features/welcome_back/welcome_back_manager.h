#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/diff_reason.h"
#include "app/i_manager.h"
#include "app/reward_data.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

/// What somebody gets who was away for so many days.
struct WelcomeBackTierRewardData {
  int day = 0;
  std::vector<RewardData> rewards;
  BOOST_DESCRIBE_CLASS(WelcomeBackTierRewardData, (), (day, rewards), (), ())
};

struct WelcomeBackDefaultsSO {
  std::vector<WelcomeBackTierRewardData> tiers;
  BOOST_DESCRIBE_CLASS(WelcomeBackDefaultsSO, (), (tiers), (), ())
};

struct WelcomeBackRemoteConfig {
  static inline bool WelcomeBackEnabled = false;
  static inline std::string WelcomeBackUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":12}]}]})";
  /// Tiers beside the game's own, or in the place of those with the same day.
  static inline std::string WelcomeBackTierRewardsOverrideJson;
  BOOST_DESCRIBE_CLASS(WelcomeBackRemoteConfig, (),
                       (WelcomeBackEnabled, WelcomeBackUnlockConditionsJson, WelcomeBackTierRewardsOverrideJson),
                       (), ())
};

struct WelcomeBackSaveData {
  /// When the player left the game, UTC. It stands still while a gift waits.
  static inline Engine::DateTime LastSessionTimestamp = Engine::DateTime::Min;
  static inline bool Unlocked = false;
  BOOST_DESCRIBE_CLASS(WelcomeBackSaveData, (), (LastSessionTimestamp, Unlocked), (), ())
};

/// Has a gift for players who come back after some days: the longer they were away, the richer.
class WelcomeBackManager : public Engine::Component, public IManager, public UnlockableFeature {
 public:
  /// There is a gift, and it wasn't given yet.
  bool IsEligibleThisSession() const { return isEligible && !hasClaimed; }
  /// 1 for the shortest absence.
  int CurrentTier() const { return currentTier; }
  int DaysAbsent() const { return daysAbsent; }
  const std::vector<RewardData>& CurrentTierRewards() const { return currentTierRewards; }
  static DiffInfo Why() { return {DiffReason::welcome_back, DiffReasonAction::welcome_back_claimed, {}, {}}; }

  /// The gift is being shown: gives it, once.
  void OnRewardsClaimed();

  void OnRemoteConfigLoaded() override;
  void Initialize() override;

  void Unlock() override;
  void Lock() override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override {
    return {WelcomeBackSaveData::Unlocked, WelcomeBackRemoteConfig::WelcomeBackEnabled,
            WelcomeBackRemoteConfig::WelcomeBackUnlockConditionsJson};
  }

 private:
  void MakeTiers();
  void FindTier();
  void OnApplicationPreFocus(bool focused);
  void UpdateLastSession();

  const WelcomeBackDefaultsSO* welcomeBackDefaults = nullptr;

  /// The longest absence first.
  std::vector<WelcomeBackTierRewardData> tiers;
  std::vector<RewardData> currentTierRewards;
  int currentTier = 0, daysAbsent = 0;
  bool isEligible = false, hasClaimed = false, initialized = false;
  /// When this session began, later when it was last left. Both UTC.
  Engine::DateTime currentSession, firstSession;
  BOOST_DESCRIBE_CLASS(WelcomeBackManager, (), (), (), (welcomeBackDefaults))
};

}  // namespace Game
