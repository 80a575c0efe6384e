/*
 * Passes purchase requests to the store and turns what comes back into the game's signals. A
 * bought product goes through HandOut, which finishes the transaction, reports it and announces
 * the success within one joint save; other outcomes become a failure signal with a reason.
 * Purchases left open by an earlier run take the same way through HandOut once all managers are
 * initialized.
 */
#include "economy/store/store_layer.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/signals.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"

namespace Game {

using Engine::Dispatch;
using SDK::MarketingSDK;
using SDK::PurchaseOutcome;

COMPONENT(StoreLayer)

namespace {

// Outcomes without a case of their own become None, so a new one needs a line here if listeners
// are to tell it apart.
IAPFailureReason ReasonOf(PurchaseOutcome outcome) {
  switch (outcome) {
    case PurchaseOutcome::Cancelled:
      return IAPFailureReason::PurchaseCancelled;
    case PurchaseOutcome::ConnectionLost:
      return IAPFailureReason::LostConnection;
    case PurchaseOutcome::Duplicate:
      return IAPFailureReason::DuplicateTransaction;
    case PurchaseOutcome::OutOfStock:
      return IAPFailureReason::OutOfStock;
    default:
      return IAPFailureReason::None;
  }
}

// Reports the purchase to analytics, with the price in USD and in the store's own currency. A
// product the store has no information on is left out of the reports, but HandOut still goes on to
// its signals.
void Tell(const std::string& productId, const std::string& screen, const std::string& placement) {
  const SDK::ProductInfo* product = IAPSDKBinding::TryGetProductInfo(productId);
  if (!product) return;
  IAPEvent event;
  event.productName = product->meta.title;
  event.productId = productId;
  event.productType = Engine::NameIn(Engine::EnumNames<SDK::ProductType>(), static_cast<int>(product->type));
  event.price = SDK::Utils::ToDouble(
      IAPPurchaseHandlerController::GetUSDPrice(IAPPurchaseHandlerController::KeyOf(productId)));
  event.localCurrency = product->meta.currencyCode;
  event.localPrice = SDK::Utils::ToDouble(product->meta.price);
  event.screenName = screen;
  event.placement = placement;
  TallybirdEventHelper::SendIAPEvent(event);
}

}  // namespace

void StoreLayer::OnCreate() {
  Listen<PurchaseIAPProduct>(
      [this](const std::string& product, const std::string& screen, const std::string& placement) {
        StartTask(Purchase(product, screen, placement));
      });
  Listen<FetchAdditionalIAPProducts>([](const std::vector<SDK::IAPProductDefinition>& products) {
    if (auto* store = MarketingSDK::IAP()) store->FetchAdditionalProducts(products);
  });
  Listen<AllManagersInitialized>(&StoreLayer::HandOutOpenPurchases);
  // There may be no store at all; then its two events are simply not listened to.
  if (auto* store = MarketingSDK::IAP()) {
    Listen(store->OnAdditionalProductsFetched, [] { Dispatch<AdditionalIAPProductsFetched>(); });
    Listen(store->OnInitialized, [] { Dispatch<IAPSDKInitialized>(); });
  }
}

// Takes its strings by value: the coroutine goes on after the signal's call has returned, and
// references to that call's arguments would dangle by then.
Engine::Task<> StoreLayer::Purchase(std::string productId, std::string screen, std::string placement) {
  Dispatch<PurchaseIAPStarted>(productId);
  SDK::PurchaseResult result;
  if (auto* store = MarketingSDK::IAP()) {
    const auto purchase = store->Purchase(productId, screen, placement);
    result = co_await purchase;  // only waits: what is paid counts also when this scene is gone
  }
  if (result.outcome == PurchaseOutcome::Bought) {
    HandOut(result.transactionId, productId, screen, placement, false);
  } else {
    Dispatch<PurchaseIAPProductFailed>(productId, ReasonOf(result.outcome));
  }
}

void StoreLayer::HandOut(const std::string& transactionId, const std::string& productId, const std::string& screen,
                         const std::string& placement, bool fromEarlierRun) {
  // What it was is unknown until the catalogue has it again: it stays open.
  if (!IAPPurchaseHandlerController::CanHandOut(productId)) return;
  SDK::SaveManager::SaveTogether([&] {
    // Comes before the report and the signals: where the transaction can't be finished, nobody
    // hears of a success and no contents are given.
    if (!SDK::IAPManager::FinishPurchase(transactionId)) return;
    Tell(productId, screen, placement);
    // The signal with the details goes out first, the bare one after it, both still inside the
    // joint save. Moved out of it, what listeners save would no longer be written together with
    // the finished transaction.
    Dispatch<PurchaseIAPProductSucceededWithParams>(
        {.productId = productId, .screen = screen, .placement = placement, .isFromEarlierRun = fromEarlierRun});
    Dispatch<PurchaseIAPProductSucceeded>();
  });
}

void StoreLayer::HandOutOpenPurchases() {
  const auto* store = MarketingSDK::IAP();
  if (!store) return;
  const auto open = store->OpenPurchases();
  // Told with the screen "startup", an empty placement and the mark of an earlier run, so that
  // listeners can tell it from a purchase made just now.
  for (const SDK::OpenPurchase& purchase : open)
    HandOut(purchase.TransactionId, purchase.ProductId, "startup", "", true);
}

}  // namespace Game
