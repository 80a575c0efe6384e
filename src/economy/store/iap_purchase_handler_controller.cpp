/*
 * Keeps the purchase handlers of the whole game and passes the store's news on to them. Signals
 * that can change the catalogue or the prices create missing handlers or refresh known ones.
 * Callers use static functions with the catalogue's key, whereas purchase results carry the
 * store's id and are matched by FindByStoreId. A purchase goes out through its handler and comes
 * back as a signal, which closes the waiting screen and lets the handler tell the buyer. The list
 * is static, but it is filled when the component is created and emptied when it is destroyed.
 */
#include "economy/store/iap_purchase_handler_controller.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/signals.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_utils.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(IAPPurchaseHandlerController)

using Engine::Dispatch;

void IAPPurchaseHandlerController::OnCreate() {
  Listen<PurchaseIAPProductSucceededWithParams>(&IAPPurchaseHandlerController::HandlePurchaseSucceeded);
  Listen<PurchaseIAPProductFailed>(&IAPPurchaseHandlerController::HandlePurchaseFailed);
  Listen<IAPSDKInitialized>([] { CreateOrUpdatePurchaseHandlers(); });
  Listen<RemoteConfigFetched>([] { CreateOrUpdatePurchaseHandlers(); });
  Listen<AdditionalIAPProductsFetched>([] {
    // Handlers that are available already have their price, so their listeners aren't called
    // again.
    for (const auto& handler : purchaseHandlers)
      if (!handler->IsAvailable()) handler->StoreInfoUpdated();
  });
  if (auto* store = SDK::MarketingSDK::IAP())
    Listen(store->OnStoreInfoUpdated, [] { CreateOrUpdatePurchaseHandlers(); });
  // The signals above may have been sent before this component existed, so the list is filled once
  // without waiting for them.
  CreateOrUpdatePurchaseHandlers();
}

// The static list would outlive the component. Pointers obtained from Find are invalid after this.
void IAPPurchaseHandlerController::OnDestroy() { purchaseHandlers.clear(); }

// The handlers

IAPPurchaseHandler* IAPPurchaseHandlerController::Find(std::string_view id) {
  for (const auto& handler : purchaseHandlers)
    if (handler->ProductId() == id) return handler.get();
  return nullptr;
}

// The store's id is read from the catalogue at each search, so a changed catalogue needs no update
// here. A handler without a catalogue item is passed over, even if its ProductId equals storeId.
IAPPurchaseHandler* IAPPurchaseHandlerController::FindByStoreId(std::string_view storeId) {
  for (const auto& handler : purchaseHandlers) {
    const auto* item = handler->StoreItemInfo();
    if (item && item->iapConfig.Id() == storeId) return handler.get();
  }
  return nullptr;
}

// A known handler is reused because listeners and the callbacks of a running purchase hang on it.
// Handlers are held by pointer, so references to them stay valid when the list grows.
IAPPurchaseHandler& IAPPurchaseHandlerController::CreatePurchaseHandler(const std::string& id) {
  if (IAPPurchaseHandler* known = Find(id)) return *known;
  return *purchaseHandlers.emplace_back(std::make_unique<IAPPurchaseHandler>(id));
}

// Nothing is removed: a product that left the catalogue keeps its handler and listeners. A new
// handler needs no StoreInfoUpdated here, since its constructor calls it. The signal at the end is
// sent even if the catalogue is empty.
void IAPPurchaseHandlerController::CreateOrUpdatePurchaseHandlers() {
  for (const auto& list : IAPSDKBinding::StoreInfo().storeItemLists)
    for (const auto& item : list.storeItems) {
      if (item.itemType != SDK::StoreItemType::IAP) continue;
      if (IAPPurchaseHandler* known = Find(item.key))
        known->StoreInfoUpdated();
      else
        CreatePurchaseHandler(item.key);
    }
  Dispatch<IAPPurchaseHandlersCreatedOrUpdated>();
}

// Questions

bool IAPPurchaseHandlerController::IsAvailable(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  return handler && handler->IsAvailable();
}

bool IAPPurchaseHandlerController::IsPurchasable(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  return handler && handler->IsPurchasable();
}

// Doesn't ask whether the store can sell the product, so it may be true where IsPurchasable is
// false.
bool IAPPurchaseHandlerController::CheckPrerequisites(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  return handler && handler->CheckPrerequisites();
}

std::string IAPPurchaseHandlerController::KeyOf(std::string_view storeId) {
  const IAPPurchaseHandler* handler = FindByStoreId(storeId);
  return handler ? handler->ProductId() : std::string();
}

// Reads the catalogue's item and not Product(), so it also answers for a product that the store
// hasn't made available.
float IAPPurchaseHandlerController::GetPrice(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  const auto* item = handler ? handler->StoreItemInfo() : nullptr;
  return item ? item->iapConfig.meta.price : 0;
}

std::string IAPPurchaseHandlerController::GetCurrencyCode(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  const auto* item = handler ? handler->StoreItemInfo() : nullptr;
  return item ? item->iapConfig.meta.currencyCode : "USD";
}

float IAPPurchaseHandlerController::GetUSDPrice(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  const auto* item = handler ? handler->StoreItemInfo() : nullptr;
  return item ? item->iapConfig.usdPrice : 0;
}

std::optional<SDK::BundleContentInfo> IAPPurchaseHandlerController::GetBundleContentInfo(std::string_view id) {
  const IAPPurchaseHandler* handler = Find(id);
  const auto* item = handler ? handler->StoreItemInfo() : nullptr;
  if (!item) return {};
  return StoreUtils::GetBundleContentInfoForLanguage(item->visualData.bundleContents);
}

void IAPPurchaseHandlerController::AddListenerToProductUpdated(
    const std::string& id, Engine::Owner& owner, std::function<void(const IAPProductMeta&)> listener) {
  // Creates the handler if needed, so one may listen before the catalogue is there; the later
  // update finds this handler by its key.
  IAPPurchaseHandler& handler = CreatePurchaseHandler(id);
  // Must come before the line below, which moves the listener away.
  if (const auto* product = handler.Product()) listener({product->meta.price, product->meta.currencyCode});
  owner.Listen(handler.OnProductUpdated, std::move(listener));
}

// Purchases

void IAPPurchaseHandlerController::Purchase(const std::string& id, const std::string& screenName,
                                            const std::string& placement, const DiffInfo& why,
                                            IAPPurchaseHandler::Succeeded onComplete,
                                            IAPPurchaseHandler::Failed onFailed,
                                            const std::vector<RewardData>& more) {
  IAPPurchaseHandler* handler = Find(id);
  // The callbacks are moved in this branch alone, so onFailed is still usable below.
  if (handler && handler->IsPurchasable())
    return handler->Purchase(screenName, placement, why, std::move(onComplete), std::move(onFailed), more);
  AppLog::Warning(
      (handler ? "This product is not purchasable. Product id: " : "Invalid product id to purchase! Product id: ") +
          id,
      "Purchase");
  // A refused purchase looks like a cancelled one to the player. The store isn't asked, and
  // onComplete is dropped uncalled.
  Dispatch<UI::OpenPurchaseCancelledPopup>(IAPFailureReason::PurchaseCancelled);
  if (onFailed) onFailed();
}

bool IAPPurchaseHandlerController::CanHandOut(std::string_view storeId) {
  // A saved promise is enough, even if the product has left the catalogue.
  return IAPPurchaseHandler::IsPromised(storeId) || FindByStoreId(storeId);
}

void IAPPurchaseHandlerController::HandlePurchaseSucceeded(const PurchaseIAPProductSucceededWithParams& purchase) {
  // Sent before the handler runs, so the request to close comes ahead of whatever the buyer's
  // callback opens.
  Dispatch<UI::RequestCloseStoreWaitingForPurchase>();
  // If the catalogue doesn't know the id, a handler is created with the store's id as its key, and
  // PurchaseSucceeded then finds the saved promise by that.
  IAPPurchaseHandler* handler = FindByStoreId(purchase.productId);
  (handler ? *handler : CreatePurchaseHandler(purchase.productId)).PurchaseSucceeded(purchase.isFromEarlierRun);
  // Sent after the handler has given the rewards. It carries the store's id, whereas
  // IAPProductHandedOut carries the handler's own.
  Dispatch<PurchasedIAPProductRewardsEarned>(purchase.productId);
}

void IAPPurchaseHandlerController::HandlePurchaseFailed(const std::string& storeId,
                                                        const IAPFailureReason& reason) {
  // The popup and the closing of the waiting screen follow even without a handler, so the player
  // isn't left waiting.
  if (IAPPurchaseHandler* handler = FindByStoreId(storeId)) handler->PurchaseFailed();
  Dispatch<UI::RequestCloseStoreWaitingForPurchase>();
  Dispatch<UI::OpenPurchaseCancelledPopup>(reason);
}

}  // namespace Game
