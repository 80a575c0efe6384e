#pragma once

#include <string_view>
#include <vector>

#include "engine/core/date_time.h"

namespace SDK {
struct ProductInfo;
struct StoreInfo;
struct StoreItemInfo;
}  // namespace SDK

namespace Game {

/// The store's catalogue as the game asks for it. Without a catalogue nothing is sold and nothing was bought.
class IAPSDKBinding {
 public:
  using Items = std::vector<const SDK::StoreItemInfo*>;

  /// The store has answered: what is sold has its prices.
  static bool IsReady();
  static const SDK::StoreInfo& StoreInfo();
  /// None when it isn't sold now; passive ones are outside their period.
  static const SDK::StoreItemInfo* TryGetStoreItem(std::string_view key, bool checkPassiveProducts = false);
  static const SDK::ProductInfo* TryGetProductInfo(std::string_view id);
  static Items TryGetStoreItemsWithPlacement(std::string_view placement, bool checkPassiveProducts = false);
  static bool HasStock(std::string_view key);

  /// When it was first bought after that time; unset: not since then.
  static Engine::DateTime PurchasedSince(std::string_view key, Engine::DateTime givenTime);

  struct Payments {
    int totalUsd = 0;
    Engine::DateTime lastDate = Engine::DateTime::Unset;  // UTC
  };
  /// In whole dollars, each price rounded. Who is free of advertisements without having paid counts with 8.
  static Payments GetPayments();
};

}  // namespace Game
