#pragma once

#include "economy/store/iap_purchase_handler.h"
#include "engine/core/component.h"

namespace SDK {
struct BundleContentInfo;
}
namespace Common {
struct PurchaseIAPProductSucceededWithParams;
}

namespace Game {

enum class IAPFailureReason;

/// Whoever sells something for money does it here, by the key that the product has in the catalogue. What was paid
/// for is handed out here too, in the same write as the note that it was, also when it was paid in an earlier run.
class IAPPurchaseHandlerController : public Engine::Component {
 public:
  static bool IsAvailable(std::string_view id);
  static bool IsPurchasable(std::string_view id);
  static bool CheckPrerequisites(std::string_view id);

  /// The store may have another id for a product than the catalogue; empty for one that isn't there.
  static std::string KeyOf(std::string_view storeId);

  /// 0 and "USD" for what isn't sold.
  static float GetPrice(std::string_view id);
  static std::string GetCurrencyCode(std::string_view id);
  static float GetUSDPrice(std::string_view id);
  static std::optional<SDK::BundleContentInfo> GetBundleContentInfo(std::string_view id);
  /// Hears the price at once, if it is known, and whenever it changes, as long as the owner lives.
  static void AddListenerToProductUpdated(const std::string& id, Engine::Owner& owner,
                                          std::function<void(const IAPProductMeta&)> listener);

  /// One of the two is called, once. What was bought is the player's by then. Who sells a product with other
  /// contents each time says in `more` what it holds now.
  static void Purchase(const std::string& id, const std::string& screenName, const std::string& placement,
                       const DiffInfo& why, IAPPurchaseHandler::Succeeded onComplete,
                       IAPPurchaseHandler::Failed onFailed, const std::vector<RewardData>& more = {});
  /// False for something that neither the catalogue nor the saved data know any more.
  static bool CanHandOut(std::string_view storeId);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  using Handlers = std::vector<std::unique_ptr<IAPPurchaseHandler>>;

  static IAPPurchaseHandler* Find(std::string_view id);
  static IAPPurchaseHandler* FindByStoreId(std::string_view storeId);
  static IAPPurchaseHandler& CreatePurchaseHandler(const std::string& id);
  static void CreateOrUpdatePurchaseHandlers();
  void HandlePurchaseSucceeded(const Common::PurchaseIAPProductSucceededWithParams& purchase);
  void HandlePurchaseFailed(const std::string& storeId, const IAPFailureReason& reason);

  static inline Handlers purchaseHandlers;
  BOOST_DESCRIBE_CLASS(IAPPurchaseHandlerController, (), (), (), ())
};

}  // namespace Game
