/*
 * Answers the game's questions about the store by passing them to MarketingSDK::IAP(). That is
 * asked anew at each call and may be null, which gives a null, false or empty answer, so callers
 * need no test of their own. The functions at the end combine the catalogue with the saved
 * purchases to tell when and how much was paid.
 */
#include "economy/store/iap_sdk_binding.h"

#include <algorithm>
#include <cmath>

#include "economy/skip_it_remote_config.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

using Engine::DateTime;

bool IAPSDKBinding::IsReady() {
  const auto* store = SDK::MarketingSDK::IAP();
  return store && store->IsInitialized();
}

const SDK::StoreInfo& IAPSDKBinding::StoreInfo() {
  // Returned by reference, so the empty catalogue has to outlive the call.
  static const SDK::StoreInfo none;
  const auto* store = SDK::MarketingSDK::IAP();
  return store ? store->StoreInfo() : none;
}

const SDK::StoreItemInfo* IAPSDKBinding::TryGetStoreItem(std::string_view key, bool checkPassiveProducts) {
  const auto* store = SDK::MarketingSDK::IAP();
  return store ? store->TryGetStoreItem(key, checkPassiveProducts) : nullptr;
}

const SDK::ProductInfo* IAPSDKBinding::TryGetProductInfo(std::string_view id) {
  const auto* store = SDK::MarketingSDK::IAP();
  return store ? store->TryGetProductInfo(id) : nullptr;
}

IAPSDKBinding::Items IAPSDKBinding::TryGetStoreItemsWithPlacement(std::string_view placement,
                                                                  bool checkPassiveProducts) {
  const auto* store = SDK::MarketingSDK::IAP();
  // The remote switch empties this placement alone; TryGetStoreItem still finds the same items by
  // key.
  if (!store || (placement == "store_skipits" && !SkipItRemoteConfig::SkipItFeatureAvailable)) return {};
  return store->TryGetStoreItemsWithPlacement(placement, checkPassiveProducts);
}

bool IAPSDKBinding::HasStock(std::string_view key) {
  const auto* store = SDK::MarketingSDK::IAP();
  return store && store->HasStock(key);
}

// What was paid

DateTime IAPSDKBinding::PurchasedSince(std::string_view key, DateTime givenTime) {
  // Passive items are included, so a purchase still counts when the product's period is over.
  const auto* item = TryGetStoreItem(key, true);
  const auto* purchases = item ? SDK::IAPManagerSave::purchases.Find(item->iapConfig.Id()) : nullptr;
  if (!purchases) return DateTime::Unset;
  // Takes the first match in the list, which is the earliest purchase as long as the list runs
  // from old to new. A purchase at exactly givenTime doesn't count.
  const auto later = std::find_if(purchases->begin(), purchases->end(),
                                  [&](const auto& purchase) { return purchase.PurchaseDate > givenTime; });
  return later == purchases->end() ? DateTime::Unset : later->PurchaseDate;
}

IAPSDKBinding::Payments IAPSDKBinding::GetPayments() {
  Payments payments;
  for (const auto& list : StoreInfo().storeItemLists)
    for (const auto& item : list.storeItems) {
      if (item.itemType != SDK::StoreItemType::IAP) continue;
      // Rounded before multiplying: a price of 1.49 bought three times adds 1 * 3 = 3, not 4.
      if (const auto* sold = SDK::IAPManagerSave::TryGetIAPSaveData(item.iapConfig.Id()))
        payments.totalUsd += static_cast<int>(std::nearbyint(item.iapConfig.usdPrice)) * sold->PurchasedCount;
      // The dates come from a separate list and don't depend on the count above. The maximum
      // starts from Unset, which has to compare below real dates.
      if (const auto* purchases = SDK::IAPManagerSave::purchases.Find(item.iapConfig.Id()))
        for (const auto& purchase : *purchases)
          payments.lastDate = std::max(payments.lastDate, purchase.PurchaseDate);
    }
  // Applies just when the sum is 0: a premium player who paid 5 stays at 5. lastDate is left as it
  // is.
  if (payments.totalUsd == 0 && SDK::LumoPremium::IsPremium()) payments.totalUsd = 8;
  return payments;
}

}  // namespace Game
