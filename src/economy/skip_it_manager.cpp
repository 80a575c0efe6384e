/*
 * Chooses the one product to offer, out of two lists that are parsed from the remote config. A
 * bundle that fits the player's level and payments goes first; a plain pack is looked for only
 * when no bundle comes out. Purchases are counted in the save, and those counts, with the store's
 * stock, steer the next choice. Until OnRemoteConfigLoaded has run both lists are empty, so
 * nothing is offered and no purchase is noted.
 */
#include "economy/skip_it_manager.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "economy/rv_usage_data.h"
#include "economy/skip_it_remote_config.h"
#include "economy/skip_it_save_data.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(SkipItRemoteConfig)
RECORD(SkipItBundleUnlockConfig)
COMPONENT(SkipItManager)

using Remote = SkipItRemoteConfig;
using Save = SkipItSaveData;

namespace {

/// Under a won level, or elsewhere when the store has no more of it.
bool WasBought(const std::string& productId) {
  return Save::purchasedSkipItIAPItems.Contains(productId) || !IAPSDKBinding::HasStock(productId);
}

bool IsReached(const SkipItBundleUnlockConfig& bundle) {
  return bundle.active && GlobalSaveData::Level.Amount() >= bundle.level &&
         IAPSDKBinding::GetPayments().totalUsd >= bundle.price &&
         IAPPurchaseHandlerController::IsAvailable(bundle.productId);
}

}  // namespace

void SkipItManager::OnRemoteConfigLoaded() {
  using Names = std::vector<std::string>;
  using Bundles = std::vector<SkipItBundleUnlockConfig>;
  // A text that gives no value becomes an empty list. Both lists are replaced as a whole, so a
  // refetch leaves no old products among the new.
  bannerProducts = NullableJsonParser<Names>::Parse(Remote::SkipItBannerProductOrderJson).value_or(Names());
  bundles = NullableJsonParser<Bundles>::Parse(Remote::SkipItBundlesUnlockJson).value_or(Bundles());
}

bool SkipItManager::Available() { return Remote::SkipItFeatureAvailable; }

bool SkipItManager::OffersAvailable() {
  return Available() && Remote::SkipItProductIsActive && IAPSDKBinding::IsReady();
}

bool SkipItManager::CanShowOffers() {
  return OffersAvailable() && !(Remote::ShowSkipItProductsOnlyNeeded && CanUseSkipIt());
}

// The pack

std::optional<SkipItManager::BannerItem> SkipItManager::TryGetCurrentBannerItem() const {
  if (!OffersAvailable()) return {};
  if (const auto bundle = FindBundle()) return BannerItem{*bundle, true};
  if (const auto pack = FindPlainPack()) return BannerItem{*pack, false};
  return {};
}

std::optional<std::string> SkipItManager::FindBundle() const {
  // Searched from the back, so the last fitting entry wins: with the default list, level 130 and 6
  // dollars paid reach all three bundles, and skipit_pack_10 is taken if the store has it.
  const auto best = std::find_if(bundles.rbegin(), bundles.rend(), IsReached);
  // Who has bought the best one isn't offered a lesser.
  if (best == bundles.rend() || WasBought(best->productId)) return {};
  return best->productId;
}

std::optional<std::string> SkipItManager::FindPlainPack() const {
  if (GlobalSaveData::Level.Amount() < Remote::SkipItBundlesActiveLevel) return {};
  std::optional<std::string> last;
  // Stops at the first purchasable pack that doesn't count as bought. When all of them do, last
  // still holds the final one, so that is offered again.
  for (const std::string& product : bannerProducts) {
    if (!IAPPurchaseHandlerController::IsPurchasable(product)) continue;
    last = product;
    if (!WasBought(product)) break;
  }
  return last;
}

// Purchases

bool SkipItManager::IsSkipItProduct(std::string_view productId) const {
  return std::any_of(bundles.begin(), bundles.end(), [&](const auto& b) { return b.productId == productId; }) ||
         std::find(bannerProducts.begin(), bannerProducts.end(), productId) != bannerProducts.end();
}

void SkipItManager::PurchaseItem(std::string_view productId) const {
  if (!IsSkipItProduct(productId)) return;
  ++Save::purchasedSkipItIAPItems[std::string(productId)];
  SDK::SaveManager::SaveField(&Save::purchasedSkipItIAPItems);
}

}  // namespace Game
