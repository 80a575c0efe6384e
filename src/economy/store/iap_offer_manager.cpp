/*
 * Answers for an offer's price, rewards and purchase by passing its product id to the purchase
 * controller and the store binding. Rewards are read at Initialize and again after purchases and
 * handler updates. A successful purchase goes through the popup, then the announcement of the
 * rewards, and ends in PurchaseResultEvent; a failed one goes there directly.
 */
#include "economy/store/iap_offer_manager.h"

#include "app/app_manager.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_utils.h"
#include "economy/store_signals.h"
#include "sdk/core/store_info.h"
#include "ui/frame/ui_signals.h"

namespace Game {

using Engine::Dispatch;
using Controller = IAPPurchaseHandlerController;

void IAPOfferManager::OnCreate() {
  Dispatch<IAPOfferManagerCreated>(Engine::Ref<IAPOfferManager>(*this));
  Listen<PurchaseIAPProductSucceeded>(&IAPOfferManager::TryUpdateStoreInfo);
  Listen<IAPPurchaseHandlersCreatedOrUpdated>(&IAPOfferManager::TryUpdateStoreInfo);
}

void IAPOfferManager::Initialize() {
  initialized = true;
  Dispatch<AddUnlockable>(this);
  UpdateStoreInfo();
}

// What is sold

bool IAPOfferManager::PurchasableWithoutLock() const {
  return Available() && Controller::IsPurchasable(OfferProductId());
}
bool IAPOfferManager::CheckPrerequisites() const { return Controller::CheckPrerequisites(OfferProductId()); }
float IAPOfferManager::IAPPrice() const { return Controller::GetPrice(OfferProductId()); }
std::string IAPOfferManager::IAPCurrencyCode() const { return Controller::GetCurrencyCode(OfferProductId()); }
std::optional<SDK::BundleContentInfo> IAPOfferManager::BundleContentInfo() const {
  return Controller::GetBundleContentInfo(OfferProductId());
}

bool IAPOfferManager::PremiumProvider() const {
  const auto* item = IAPSDKBinding::TryGetStoreItem(OfferProductId(), true);
  return item && item->premiumProvider;
}

void IAPOfferManager::TryUpdateStoreInfo() {
  // The signals are heard from OnCreate on and may come before Initialize; they can be dropped
  // then, as Initialize reads the store itself.
  if (initialized) UpdateStoreInfo();
}

void IAPOfferManager::UpdateStoreInfo() {
  const auto* item = IAPSDKBinding::TryGetStoreItem(OfferProductId());
  // Without a store item the former ItemRewards stay, and OnStoreInfoUpdated isn't raised.
  if (!item) return;
  ItemRewards = StoreUtils::GetIAPItemRewardsFromStoreItemInfo(*item);
  OnStoreInfoUpdated();
}

// Buying

bool IAPOfferManager::PreventRewardAnimation() const { return AppManager::CurrentAppState() != AppState::Menu; }

void IAPOfferManager::Purchase(const std::string& screenName, const std::string& placement) {
  // The outcome may come after this manager is destroyed; both callbacks then find the Ref empty
  // and do nothing.
  const Engine::Ref<IAPOfferManager> self(*this);
  Controller::Purchase(
      OfferProductId(), screenName, placement, DiffInfo(),
      [self](const RewardSignalMetas& rewards, bool) {
        if (self) self->OnPurchaseSuccess(rewards);
      },
      [self] {
        if (self) self->OnPurchaseFailed();
      });
}

void IAPOfferManager::OnPurchaseSuccess(const RewardSignalMetas& rewards) {
  // The rewards are captured as a copy, because the popup may close long after the reference has
  // ended.
  const auto closed = [self = Engine::Ref<IAPOfferManager>(*this), rewards] {
    if (self) self->HandleCloseActionOnPurchaseCompletePopup(rewards);
  };
  Dispatch<UI::OpenPurchaseCompletedPopup>(Engine::Completion<>(closed));
}

void IAPOfferManager::HandleCloseActionOnPurchaseCompletePopup(const RewardSignalMetas& rewards) {
  // Whether the animation is held back is decided by the app's state when the popup closes, not
  // when the purchase began. Listeners of PurchaseResultEvent run after the rewards are announced.
  AnnounceRewards(rewards, DiffInfo(), PreventRewardAnimation());
  PurchaseResultEvent(true);
}

}  // namespace Game
