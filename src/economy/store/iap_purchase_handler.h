#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/event.h"
#include "engine/data/ordered_map.h"

namespace SDK {
struct ProductInfo;
struct StoreItemInfo;
}  // namespace SDK

namespace Game {

/// A price in the player's own store.
struct IAPProductMeta {
  float Price = 0;
  std::string CurrencyCode;
};

/// What the player was promised when a purchase began: that is handed out, whatever the catalogue says later.
struct StartedPurchase {
  std::vector<RewardData> rewards;
  DiffInfo diffInfo;
  BOOST_DESCRIBE_CLASS(StartedPurchase, (), (rewards, diffInfo), (), ())
};

struct IAPPurchaseSaveData {
  /// By the product's id in the store.
  static inline Engine::OrderedMap<std::string, StartedPurchase> startedPurchases;
  BOOST_DESCRIBE_CLASS(IAPPurchaseSaveData, (), (startedPurchases), (), ())
};

/// One product that is sold for money.
class IAPPurchaseHandler {
 public:
  using Succeeded = std::function<void(const RewardSignalMetas& rewards, bool fromEarlierRun)>;
  using Failed = std::function<void()>;

  explicit IAPPurchaseHandler(std::string productId);

  const std::string& ProductId() const { return productId; }
  /// The store knows it and can sell it.
  bool IsAvailable() const { return isAvailable; }
  bool IsPurchasable() const { return IsAvailable() && CheckPrerequisites(); }
  /// It may be offered to this player now.
  bool CheckPrerequisites() const;
  /// As the catalogue has it, also outside its period. None when it isn't there.
  const SDK::StoreItemInfo* StoreItemInfo() const;
  const SDK::ProductInfo* Product() const;

  /// The catalogue or the store's products changed.
  void StoreInfoUpdated();
  Engine::Event<IAPProductMeta> OnProductUpdated;

  /// With what `more` holds beyond the catalogue.
  void Purchase(const std::string& screenName, const std::string& placement, const DiffInfo& why,
                Succeeded onComplete, Failed onFailed, const std::vector<RewardData>& more = {});
  /// What the last purchase of this run brought.
  static const RewardSignalMetas& LastBought() { return lastBought; }
  /// It is known what the buyer of that product in the store gets.
  static bool IsPromised(std::string_view storeId);
  /// Hands out what was promised and tells the buyer.
  RewardSignalMetas PurchaseSucceeded(bool fromEarlierRun);
  void PurchaseFailed();

 private:
  bool CanBeSold() const;

  static inline RewardSignalMetas lastBought;

  std::string productId;
  bool isAvailable = false;
  Succeeded onPurchaseSuccess;
  Failed onPurchaseFailed;
};

}  // namespace Game
