/*
 * Keeps the highest price the player has paid for a product, and works it out from older purchase
 * records when none is kept yet.
 */
#include "economy/store/store_save_data.h"

#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/data/register.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/store_info.h"

namespace Game {

SAVED_CLASS(StoreSaveData)

void StoreSaveData::OfferMostExpensiveProductPrice(float price) {
  // After 9.99, a price of 4.99 or another 9.99 changes nothing and marks nothing as changed.
  if (price <= mostExpensiveProductPriceUserPurchased) return;
  mostExpensiveProductPriceUserPurchased = price;
  SDK::SaveManager::MarkChanged<StoreSaveData>();
}

float StoreSaveData::MostExpensiveProductPriceUserPurchased() {
  // A kept price above 0 ends the search, so the store lists are gone through only until one is
  // found.
  if (!SDK::IAPSaveData::Purchaser || mostExpensiveProductPriceUserPurchased > 0)
    return mostExpensiveProductPriceUserPurchased;
  // Bought before this was kept.
  for (const auto& list : IAPSDKBinding::StoreInfo().storeItemLists)
    for (const auto& item : list.storeItems)
      if (SDK::IAPManagerSave::TryGetIAPSaveData(item.iapConfig.Id()))
        OfferMostExpensiveProductPrice(IAPPurchaseHandlerController::GetPrice(item.key));
  // None of the listed products gave a price, for instance because the one bought is no longer
  // listed: the total payment stands in.
  if (mostExpensiveProductPriceUserPurchased <= 0)
    OfferMostExpensiveProductPrice(static_cast<float>(SDK::IAPManagerSave::GetTotalPayment()));
  return mostExpensiveProductPriceUserPurchased;
}

}  // namespace Game
