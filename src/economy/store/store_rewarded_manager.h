#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"

namespace SDK {
enum class RepeatType;
struct RewardedConfig;
}  // namespace SDK

namespace Game {

struct DiffInfo;

struct StoreRewardedRemoteConfig {
  /// Which products are offered; one that isn't named is not.
  static inline std::string StoreRewardedItemAvailabilityJson = R"({"rew_coin_50":false})";
  BOOST_DESCRIBE_CLASS(StoreRewardedRemoteConfig, (), (StoreRewardedItemAvailabilityJson), (), ())
};

struct RewardedProductSave {
  Engine::DateTime availableToUseTime;  // local
  int usedCount = 0;
  BOOST_DESCRIBE_CLASS(RewardedProductSave, (), (availableToUseTime, usedCount), (), ())
};

struct StoreRewardedSaveData {
  static inline Engine::OrderedMap<std::string, RewardedProductSave> rewardedProductSaves;
  BOOST_DESCRIBE_CLASS(StoreRewardedSaveData, (), (rewardedProductSaves), (), ())
};

/// Small gifts in the store for who watches an advertisement, each again after a while.
class StoreRewardedManager : public Engine::Component {
 public:
  /// The game offers it at all.
  static bool IsProductAvailable(std::string_view productId);
  /// True when it can be taken now; `end` says since or from when, by the local clock.
  static bool GetEndDate(const std::string& productId, const SDK::RewardedConfig& config, Engine::DateTime& end);
  static bool HasAnyPurchasableProduct();

  using Completed = std::function<void(const RewardSignalMetas&)>;
  /// The advertisement was watched: gives what is in it and begins the wait for the next.
  static void HandleSuccessfulPurchase(const std::string& productId, const DiffInfo& why,
                                       const Completed& onComplete);

 protected:
  void OnCreate() override;

 private:
  static Engine::DateTime GetAvailableToUseTime(const std::string& productId, SDK::RepeatType type, int cooldown);
  static void StartCooldown(const std::string& productId, const SDK::RewardedConfig& config);
  void UpdateClosestUnlockTime();
  Engine::Task<> TellWhenAvailable();

  std::vector<std::string> rewardedPlacementIds;
  Engine::DateTime closestUnlockTime = Engine::DateTime::Max;
  Engine::Routine waiting;
  static inline Engine::Ref<StoreRewardedManager> instance;
  BOOST_DESCRIBE_CLASS(StoreRewardedManager, (), (), (), (rewardedPlacementIds))
};

}  // namespace Game
