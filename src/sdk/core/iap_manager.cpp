/*
 * Holds the store catalogue, sells its items and records what was bought. The catalogue comes from
 * a shipped asset until a remote one replaces it, and `SetStoreInfo` rebuilds the product list
 * each time. `Purchase` looks for obstacles, has the player asked through `AskPlayer`, then
 * records the purchase and tells listeners within one joint save. The purchase stays open until
 * `FinishPurchase` is called with its transaction, and until then the same product can't be bought
 * again.
 */
#include "sdk/core/iap_manager.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/utils.h"

namespace SDK {

using Save = IAPManagerSave;

RECORD(IAPItemSoldData)
RECORD(PurchasedProductInfo)
RECORD(OpenPurchase)
SAVED_CLASS(IAPSaveData)
SAVED_CLASS(IAPManagerSave)

namespace {

const ManagerOf<IAPManager> manager(ManagerSlot::IAP);
// Compares the saved end with the clock whenever it is asked, so nothing has to run when the
// period is over.
const LumoPremium::Provider bought([] { return Save::premiumUntil > Engine::Clock::UtcNow(); });

/// While one lives, the player is asked to pay.
struct Payment {
  // A count and not a flag, so that the end of one purchase doesn't hide another still under way.
  static inline int open = 0;
  Payment() { ++open; }
  ~Payment() { --open; }
  // A copy would be counted down without having been counted up.
  Payment(const Payment&) = delete;
};

// Counts from the present end or from now, whichever is later: 7 days added to 3 that are left
// give 10, while after an end in the past they give 7 from now.
void Extend(Engine::DateTime& until, int days) { until = std::max(until, Engine::Clock::UtcNow()).AddDays(days); }

}  // namespace

IAPManager* MarketingSDK::IAP() { return Find<IAPManager>(); }

double IAPManagerSave::GetTotalPayment() {
  double total = 0;
  for (const auto& [id, sold] : soldItems) total += sold.TotalPayment;
  return total;
}

IAPManager::IAPManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {}

void IAPManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  UseShippedCatalogue();
  if (auto* remote = MarketingSDK::RemoteConfig())
    Listen(remote->OnStoreInfoUpdated, &IAPManager::OnRemoteStoreInfo);
  isInitialized = true;
  OnInitialized();
}

// The catalogue

void IAPManager::UseShippedCatalogue() {
  if (const auto* shipped = Engine::FindAsset<SDK::StoreInfo>("store_catalogue")) SetStoreInfo(*shipped);
}

void IAPManager::OnRemoteStoreInfo(const std::string& text, const std::string&, StoreInfoSource) {
  if (text.empty()) return UseShippedCatalogue();  // the makers have withdrawn theirs
  // Read into an object of its own, so a text that fails or has no lists leaves the present
  // catalogue in place.
  SDK::StoreInfo info;
  std::string error;
  if (Engine::FromJsonText(text, info, &error) && !info.storeItemLists.empty())
    SetStoreInfo(std::move(info));
  else
    SDKLog::Error(Engine::Format("Invalid StoreInfoConfig. Exception: {0}", error), "UpdateStoreInfo");
}

// Pointers to items and products from the lookups below reach into what is replaced here, so they
// must not be kept across this call.
void IAPManager::SetStoreInfo(SDK::StoreInfo info) {
  storeInfo = std::move(info);
  products.clear();
  // Inactive items go in too and carry their flag; only items of another type are left out.
  for (const StoreItemList& list : storeInfo.storeItemLists)
    for (const StoreItemInfo& item : list.storeItems)
      if (item.itemType == StoreItemType::IAP)
        products.push_back(
            {item.iapConfig.Id(), item.premiumProvider, item.iapConfig.meta, item.isActive, item.productType});
  OnStoreInfoUpdated({});
}

// Gives the first match in catalogue order. With `checkPassiveProducts` the period of the item
// isn't looked at.
const StoreItemInfo* IAPManager::TryGetStoreItem(std::string_view key, bool checkPassiveProducts) const {
  for (const StoreItemList& list : storeInfo.storeItemLists)
    for (const StoreItemInfo& item : list.storeItems)
      if (item.key == key && (checkPassiveProducts || item.IsInPeriod())) return &item;
  return nullptr;
}

std::vector<const StoreItemInfo*> IAPManager::TryGetStoreItemsWithPlacement(std::string_view placement,
                                                                            bool checkPassiveProducts) const {
  std::vector<const StoreItemInfo*> found;
  for (const StoreItemList& list : storeInfo.storeItemLists)
    if (list.placement == placement)
      for (const StoreItemInfo& item : list.storeItems)
        if (checkPassiveProducts || item.IsInPeriod()) found.push_back(&item);
  return found;
}

const ProductInfo* IAPManager::TryGetProductInfo(std::string_view id) const {
  const auto found = std::find_if(products.begin(), products.end(), [&](const auto& p) { return p.id == id; });
  return found == products.end() ? nullptr : &*found;
}

const std::vector<PurchasedProductInfo>* IAPManager::TryGetPurchasedProductInfo(std::string_view id) const {
  return Save::purchases.Find(id);
}

bool IAPManager::HasStock(std::string_view key) const {
  const StoreItemInfo* item = TryGetStoreItem(key, true);
  // The pointer itself is the answer here: false for an unknown key, true for an item that isn't
  // sold this way or whose count below 1 sets no limit. Otherwise a count of 3 allows a sale after
  // 2 purchases but not after 3.
  if (!item || item->itemType != StoreItemType::IAP || item->iapConfig.stockCount < 1) return item;
  const IAPItemSoldData* sold = Save::TryGetIAPSaveData(item->iapConfig.Id());
  return !sold || sold->PurchasedCount < item->iapConfig.stockCount;
}

bool IAPManager::HasSubscription() { return Save::subscribedUntil > Engine::Clock::UtcNow(); }

void IAPManager::FetchAdditionalProducts(const std::vector<IAPProductDefinition>& wanted) {
  for (const IAPProductDefinition& product : wanted)
    if (!TryGetProductInfo(product.id))
      SDKLog::Warning(Engine::Format("The store has no product {0}.", product.id), "FetchAdditionalProducts");
  // The manager is looked up when the queued call runs, as it may be gone by then.
  EngineMainThreadDispatcher::Enqueue([] {
    if (auto* self = MarketingSDK::IAP()) self->OnAdditionalProductsFetched();
  });
}

// Buying

const StoreItemInfo* IAPManager::FindProduct(std::string_view id) const {
  for (const StoreItemList& list : storeInfo.storeItemLists)
    for (const StoreItemInfo& item : list.storeItems)
      if (item.itemType == StoreItemType::IAP && item.iapConfig.Id() == id) return &item;
  return nullptr;
}

// `Bought` means that nothing stands in the way. The null test has to be first, since the others
// read the item.
PurchaseOutcome IAPManager::FindObstacle(const StoreItemInfo* item) const {
  if (!item || !item->isActive) return PurchaseOutcome::NotAvailable;
  if (!HasStock(item->key)) return PurchaseOutcome::OutOfStock;
  for (const OpenPurchase& open : Save::openPurchases)
    if (open.ProductId == item->iapConfig.Id()) return PurchaseOutcome::Duplicate;
  return PurchaseOutcome::Bought;
}

bool IAPManager::IsPaying() { return Payment::open > 0; }

Engine::Task<PurchaseResult> IAPManager::Purchase(std::string productId, std::string gameScreen,
                                                  std::string placement) {
  const StoreItemInfo* found = FindProduct(productId);
  const PurchaseOutcome obstacle = FindObstacle(found);
  if (obstacle != PurchaseOutcome::Bought) co_return PurchaseResult{obstacle, {}};
  if (!Engine::Network::IsReachable()) co_return PurchaseResult{PurchaseOutcome::ConnectionLost, {}};
  // What can't be saved would be gone at the next start.
  if (!AskPlayer || !SaveManager::IsKept()) co_return PurchaseResult{};

  const StoreItemInfo item = *found;  // the catalogue may be another one when the player has paid
  // Lives as long as the coroutine does, so `IsPaying` counts this purchase until it has been
  // recorded, and stops counting it on every way out.
  const Payment payment;
  auto [asking, answer] = Engine::Pending<PurchaseOutcome>(PurchaseOutcome::Cancelled);
  // The product is surely there: `FindProduct` found it in the catalogue that `products` was built
  // from, and nothing has been awaited since. The exchange leaves no completion behind in this
  // coroutine while it waits.
  AskPlayer(*TryGetProductInfo(productId), std::exchange(answer, {}));
  const PurchaseOutcome outcome = co_await asking;
  if (outcome != PurchaseOutcome::Bought) co_return PurchaseResult{outcome, {}};
  const std::string transactionId = Utils::GenerateUUID();
  // What listeners change and save on `OnPurchaseCompleted` shares a write with the record of the
  // purchase, so that neither is kept without the other.
  SaveManager::SaveTogether([&] {
    NotePurchase(item, transactionId);
    OnPurchaseCompleted(item, gameScreen, placement);
  });
  SaveManager::Flush();
  co_return PurchaseResult{outcome, transactionId};
}

void IAPManager::NotePurchase(const StoreItemInfo& item, const std::string& transactionId) {
  const std::string& id = item.iapConfig.Id();
  // Makes an empty entry at the first purchase of a product, which is why the id is set each time.
  IAPItemSoldData& sold = Save::soldItems[id];
  sold.Id = id;
  ++sold.PurchasedCount;
  sold.TotalPayment += item.iapConfig.usdPrice;
  Save::purchases[id].push_back({transactionId, Engine::Clock::UtcNow()});
  Save::openPurchases.push_back({transactionId, id});
  IAPSaveData::Purchaser = true;
  // A subscription that also names a provider moves both ends: with a duration of 30, each is
  // extended by 30 days.
  if (item.productType == ProductType::Subscription) Extend(Save::subscribedUntil, item.premiumProviderDuration);
  // With a duration, premium ends by date. Without one it is switched on through `LumoPremium`,
  // where the cast needs `ProviderType` and `ProductType` to keep matching values.
  if (item.premiumProvider && item.premiumProviderDuration > 0)
    Extend(Save::premiumUntil, item.premiumProviderDuration);
  else if (item.premiumProvider)
    LumoPremium::EnablePremium(static_cast<ProviderType>(item.productType));
  SaveManager::SaveClass<IAPManagerSave>();
  SaveManager::SaveClass<IAPSaveData>();
}

// Gives true once for each open purchase. A second call, or an unknown id, finds nothing to
// remove, saves nothing and gives false.
bool IAPManager::FinishPurchase(std::string_view transactionId) {
  if (std::erase_if(Save::openPurchases, [&](const auto& open) { return open.TransactionId == transactionId; }) ==
      0)
    return false;
  SaveManager::SaveField(&Save::openPurchases);
  return true;
}

}  // namespace SDK
