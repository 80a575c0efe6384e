/*
 * Takes one product from the catalogue through payment to the handing out of its rewards. Purchase
 * saves what was promised before it asks the store for money; PurchaseSucceeded reads that record,
 * erases it and gives the rewards, while PurchaseFailed just erases it. The callbacks live in
 * memory alone, so a payment that arrives in a later run finds the record but no buyer to tell.
 * Two ids are in use: productId is the catalogue's key, iapConfig.Id() the store's, and the saved
 * records go by the latter.
 */
#include "economy/store/iap_purchase_handler.h"

#include <algorithm>
#include <array>

#include "app/app_log.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_utils.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(StartedPurchase)
SAVED_CLASS(IAPPurchaseSaveData)

using Engine::Dispatch;
using Save = IAPPurchaseSaveData;

namespace {

/// Those are no longer sold, whatever an old catalogue says.
constexpr std::array<std::string_view, 4> IgnoredProductIds{"no_ads", "piggy_bank", "rwk_liveops_pack_7",
                                                            "rwk_liveops_pack_love_7"};

// Takes a catalogue key and looks the sale up by the store's id. Passive items are included, so a
// prerequisite whose period is over still counts. An unknown key counts as not bought and blocks
// the product that needs it.
bool WasBought(const std::string& key) {
  const auto* item = IAPSDKBinding::TryGetStoreItem(key, true);
  const auto* sold = item ? SDK::IAPManagerSave::TryGetIAPSaveData(item->iapConfig.Id()) : nullptr;
  return sold && sold->PurchasedCount >= 1;
}

/// A newer catalogue may promise what this build doesn't know: nobody may pay for nothing.
bool CanGiveAnyOf(const std::vector<SDK::RewardInfo>& rewards) {
  // An empty list passes, since it promises nothing that could be missing. Otherwise one known
  // reward is enough: with three rewards of which two are unknown, the product can still be sold.
  return rewards.empty() || std::any_of(rewards.begin(), rewards.end(), [](const SDK::RewardInfo& reward) {
           return StoreUtils::TryGetRewardDataByKey(reward.rewardKey, reward.amount).has_value();
         });
}

}  // namespace

// Asks the store for a product that the catalogue sells but the store doesn't offer yet. The
// answer comes back through the controller, which calls StoreInfoUpdated again on handlers that
// aren't available. Nobody can listen to OnProductUpdated during construction, so a price found
// here reaches listeners by other means.
IAPPurchaseHandler::IAPPurchaseHandler(std::string id) : productId(std::move(id)) {
  StoreInfoUpdated();
  const auto* item = isAvailable ? nullptr : StoreItemInfo();
  if (!item || !CanBeSold()) return;
  const std::string& storeId = item->iapConfig.Id();
  Dispatch<FetchAdditionalIAPProducts>(std::vector<SDK::IAPProductDefinition>{
      {storeId, storeId, item->productType, item->premiumProvider, item->premiumProviderDuration}});
}

const SDK::StoreItemInfo* IAPPurchaseHandler::StoreItemInfo() const {
  // Passive items are included so that a payment arriving after the product's period still finds
  // its rewards. An item of another type is treated like a missing one.
  const auto* item = IAPSDKBinding::TryGetStoreItem(productId, true);
  return item && item->itemType == SDK::StoreItemType::IAP ? item : nullptr;
}

const SDK::ProductInfo* IAPPurchaseHandler::Product() const {
  const auto* item = StoreItemInfo();
  return item ? IAPSDKBinding::TryGetProductInfo(item->iapConfig.Id()) : nullptr;
}

// Whether it is sold

bool IAPPurchaseHandler::CanBeSold() const {
  // Tested before the catalogue, so these ids cause no warnings. StoreItemInfo still finds them,
  // and what was paid for earlier can be handed out.
  if (std::find(IgnoredProductIds.begin(), IgnoredProductIds.end(), productId) != IgnoredProductIds.end())
    return false;
  const auto* item = StoreItemInfo();
  if (!item)
    AppLog::Warning("Couldn't find product in StoreDefaultConfig (StoreInfo) with product id: " + productId,
                    "GetProductData");
  else if (!item->isActive)
    AppLog::Warning("Found product but this is not available. Product id: " + productId, "GetProductData");
  return item && item->isActive;
}

void IAPPurchaseHandler::StoreInfoUpdated() {
  const SDK::ProductInfo* product = CanBeSold() ? Product() : nullptr;
  isAvailable = product && product->availableToPurchase;
  // Fires at each update while the product is available, also with an unchanged price, so
  // listeners must cope with repeats.
  if (isAvailable) OnProductUpdated({product->meta.price, product->meta.currencyCode});
}

bool IAPPurchaseHandler::CheckPrerequisites() const {
  const auto* item = StoreItemInfo();
  // The period has to be tested here because StoreItemInfo also returns items outside it.
  if (!item || !item->isActive || !item->IsInPeriod() || !IAPSDKBinding::HasStock(productId) ||
      !CanGiveAnyOf(item->rewards))
    return false;
  const auto& needed = item->preRequisiteItemIds;
  return StoreUtils::CheckStoreRequirements(productId) && std::all_of(needed.begin(), needed.end(), WasBought);
}

// A purchase

void IAPPurchaseHandler::Purchase(const std::string& screenName, const std::string& placement, const DiffInfo& why,
                                  Succeeded onComplete, Failed onFailed, const std::vector<RewardData>& more) {
  // Period and prerequisites aren't tested here; the controller does that through IsPurchasable
  // before it calls.
  const auto* item = StoreItemInfo();
  const auto* product = Product();
  const bool isPromiseKept = item && CanGiveAnyOf(item->rewards);
  if (item && !isPromiseKept)
    AppLog::Error("Failed to get rewards from store item info : " + productId, "Purchase");
  // Refused before the members are touched, so the callbacks of a purchase that is still running
  // survive.
  if (!product || !isPromiseKept || !IAPSDKBinding::HasStock(productId)) {
    if (onFailed) onFailed();
    return;
  }
  onPurchaseSuccess = std::move(onComplete);
  onPurchaseFailed = std::move(onFailed);
  StartedPurchase started{StoreUtils::GetIAPItemRewardsFromStoreItemInfo(*item), why};
  started.rewards.insert(started.rewards.end(), more.begin(), more.end());
  // Saved before the store is asked: if the game ends between payment and answer, the next run
  // still knows what is owed. The key must equal iapConfig.Id(), by which PurchaseSucceeded
  // searches.
  Save::startedPurchases.Set(product->id, std::move(started));
  SDK::SaveManager::SaveField(&Save::startedPurchases);
  Dispatch<PurchaseIAPProduct>(std::string(product->id), screenName, placement);
}

bool IAPPurchaseHandler::IsPromised(std::string_view storeId) { return Save::startedPurchases.Contains(storeId); }

RewardSignalMetas IAPPurchaseHandler::PurchaseSucceeded(bool fromEarlierRun) {
  const auto* item = StoreItemInfo();
  // Without a catalogue item productId is itself the store's id, because the controller creates
  // such a handler from the id in the purchase signal.
  const std::string storeId = item ? item->iapConfig.Id() : productId;
  // A copy, as the record is erased below. Without a record the catalogue's present rewards are
  // used; with neither the list stays empty and nothing is given.
  StartedPurchase started;
  if (const StartedPurchase* kept = Save::startedPurchases.Find(storeId))
    started = *kept;
  else if (item)
    started = {StoreUtils::GetIAPItemRewardsFromStoreItemInfo(*item),
               {DiffReason::unknown, DiffReasonAction::unknown, productId, {}}};
  Save::startedPurchases.Erase(storeId);
  SDK::SaveManager::SaveField(&Save::startedPurchases);

  if (item && item->premiumProvider) Dispatch<NoAdsPurchased>();
  const RewardSignalMetas metas(started.rewards.begin(), started.rewards.end());
  // Shared by all handlers, and set before the signals and callbacks below so that they can
  // already read LastBought.
  lastBought = metas;
  // Chests are skipped here but stay in metas, so whoever is told below still learns of them.
  for (const RewardSignalMeta& meta : metas)
    if (meta.rewardData.rewardType != RewardType::Chest) GiveReward(meta, started.diffInfo, false);
  Dispatch<IAPProductHandedOut>(productId);
  // Both callbacks are emptied before the buyer is told. If the buyer starts the next purchase of
  // this product from inside the call, its new callbacks aren't wiped afterwards.
  onPurchaseFailed = nullptr;
  if (const auto tell = std::exchange(onPurchaseSuccess, nullptr))
    tell(metas, fromEarlierRun);
  else if (!metas.empty())  // the buyer is gone: the menu shows it
    Dispatch<RewardGiven>("Store/PurchaseArrived", metas, started.diffInfo);
  return metas;
}

void IAPPurchaseHandler::PurchaseFailed() {
  if (const auto* item = StoreItemInfo()) {
    // Without this IsPromised would go on saying yes for a purchase that failed.
    Save::startedPurchases.Erase(item->iapConfig.Id());
    SDK::SaveManager::SaveField(&Save::startedPurchases);
  }
  onPurchaseSuccess = nullptr;
  if (const auto tell = std::exchange(onPurchaseFailed, nullptr)) tell();
}

}  // namespace Game
