/*
 * Reads a product's highlight and discount from the JSON in its catalogue entry.
 */
#include "economy/store_utils.h"

#include "app/nullable_json_parser.h"
#include "engine/data/register.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

RECORD(StoreDataInfo)

ProductOfferHighlight StoreUtils::TryGetOfferHighlightFromDataInfo(std::string_view productId,
                                                                   int& discountPercent) {
  // Set before anything can return early, so the caller never keeps an old discount.
  discountPercent = 0;
  const SDK::IAPManager* store = SDK::MarketingSDK::IAP();
  const SDK::StoreItemInfo* item = store ? store->TryGetStoreItem(productId) : nullptr;
  const auto data = NullableJsonParser<StoreDataInfo>::Parse(item ? item->dataInfo : "");
  if (!data) return ProductOfferHighlight::None;
  discountPercent = data->discountPercent;
  // From 1 percent on, the discount outranks the highlight that the entry names.
  return discountPercent >= 1 ? ProductOfferHighlight::Off : data->offerHighlight;
}

}  // namespace Game
