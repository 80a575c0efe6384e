#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/task.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/manager_base.h"
#include "sdk/core/remote_config_platform.h"
#include "sdk/core/store_info.h"

namespace SDK {

/// A product as the platform's store sells it.
struct ProductInfo {
  std::string id;
  bool premiumProvider = false;
  ProductMeta meta;
  bool availableToPurchase = false;
  SDK::ProductType type = SDK::ProductType::Consumable;
};

struct IAPProductDefinition {
  std::string id, storeSpecificId;
  SDK::ProductType type = SDK::ProductType::Consumable;
  bool premiumProvider = false;
  int premiumProviderDuration = 0;
};

enum class PurchaseOutcome { Bought, Cancelled, ConnectionLost, Duplicate, OutOfStock, NotAvailable };

struct PurchaseResult {
  PurchaseOutcome outcome = PurchaseOutcome::Cancelled;
  std::string transactionId;  // of a purchase that went through
};

/// The store: its catalogue, and what the player bought. A purchase stays open until its contents were handed out,
/// also over a restart:
///
///   const PurchaseResult result = co_await MarketingSDK::IAP()->Purchase(id);
///   if (result.outcome == PurchaseOutcome::Bought)
///     SaveManager::SaveTogether([&] {
///       if (IAPManager::FinishPurchase(result.transactionId)) Grant(…);
///     });
///
/// At a start the same is done for everything in `OpenPurchases`.
class IAPManager : public ManagerBase {
 public:
  IAPManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  bool IsInitialized() const { return isInitialized; }
  const SDK::StoreInfo& StoreInfo() const { return storeInfo; }
  /// The item of a key that is sold now; passive ones are outside their period. None when there is none.
  const StoreItemInfo* TryGetStoreItem(std::string_view key, bool checkPassiveProducts = false) const;
  /// Empty when there are none.
  std::vector<const StoreItemInfo*> TryGetStoreItemsWithPlacement(std::string_view placement,
                                                                  bool checkPassiveProducts = false) const;
  const ProductInfo* TryGetProductInfo(std::string_view id) const;
  const std::vector<PurchasedProductInfo>* TryGetPurchasedProductInfo(std::string_view id) const;
  /// May still be sold.
  bool HasStock(std::string_view key) const;
  static bool HasSubscription();

  /// Screen and placement are only told.
  Engine::Task<PurchaseResult> Purchase(std::string productId, std::string gameScreen = {},
                                        std::string placement = {});
  /// The player is asked to pay, or the store hasn't answered yet.
  static bool IsPaying();
  const std::vector<OpenPurchase>& OpenPurchases() const { return IAPManagerSave::openPurchases; }
  /// False when it was finished before: then nothing may be handed out for it.
  [[nodiscard]] static bool FinishPurchase(std::string_view transactionId);
  void FetchAdditionalProducts(const std::vector<IAPProductDefinition>& products);

  /// Asks the player; the user interface sets it. Without one every purchase is cancelled.
  using Checkout = std::function<void(const ProductInfo& product, Engine::Completion<PurchaseOutcome> answer)>;
  static inline Checkout AskPlayer;

  Engine::Event<> OnInitialized;
  /// Placements whose lists changed; none means all.
  Engine::Event<std::vector<std::string>> OnStoreInfoUpdated;
  Engine::Event<> OnAdditionalProductsFetched;
  /// The player has paid: for what, on which screen, and which placement there.
  Engine::Event<StoreItemInfo, std::string, std::string> OnPurchaseCompleted;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;

 private:
  void UseShippedCatalogue();
  void SetStoreInfo(SDK::StoreInfo info);
  void OnRemoteStoreInfo(const std::string& text, const std::string& version, StoreInfoSource source);
  PurchaseOutcome FindObstacle(const StoreItemInfo* item) const;
  void NotePurchase(const StoreItemInfo& item, const std::string& transactionId);
  const StoreItemInfo* FindProduct(std::string_view id) const;

  SDK::StoreInfo storeInfo;
  std::vector<ProductInfo> products;
  bool isInitialized = false;
};

}  // namespace SDK
