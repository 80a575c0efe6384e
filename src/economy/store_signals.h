#pragma once

#include <string>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/signal.h"

namespace SDK {
struct IAPProductDefinition;
}

namespace Game {

class IAPOfferManager;

/// Why nothing was bought.
NAMED_ENUM(IAPFailureReason, None = 0, PurchaseCancelled = 1, LostConnection = 2, DuplicateTransaction = 3,
           OutOfStock = 4)

}  // namespace Game

namespace Common {

using Engine::Ref;
using Engine::Signal;

// Buying. Started always follows the request, then one of the two ends.

/// Product, screen, placement.
struct PurchaseIAPProduct : Signal<std::string, std::string, std::string> {};
struct PurchaseIAPStarted : Signal<std::string> {};
struct PurchaseIAPProductSucceededWithParams : Signal<PurchaseIAPProductSucceededWithParams> {
  std::string productId, screen, placement;
  bool isFromEarlierRun = false;
};
/// Follows the one above, for those who only look again.
struct PurchaseIAPProductSucceeded : Signal<> {};
struct PurchaseIAPProductFailed : Signal<std::string, IAPFailureReason> {};

/// Prices, or what is sold at all, may be others now.
struct IAPPurchaseHandlersCreatedOrUpdated : Signal<> {};

struct IAPSDKInitialized : Signal<> {};
struct FetchAdditionalIAPProducts : Signal<std::vector<SDK::IAPProductDefinition>> {};
struct AdditionalIAPProductsFetched : Signal<> {};

// What the store tells

struct PurchasedIAPProductRewardsEarned : Signal<std::string> {};
struct PurchaseCompletedPopupClosed : Signal<> {};
struct StoreNeedGold : Signal<> {};
struct StoreOutOfStock : Signal<> {};
struct IAPOfferManagerCreated : Signal<Ref<IAPOfferManager>> {};
struct SubscriptionPurchased : Signal<> {};
struct SubscriptionUpdated : Signal<bool> {};

struct NoAdsPurchased : Signal<> {};
struct NoAdsUnlocked : Signal<> {};
struct SeasonalPackOfferUnlocked : Signal<> {};
struct SeasonalPackOfferUpdated : Signal<> {};
struct AdventureOfferStateChanged : Signal<> {};
struct FavorOfferDeactivated : Signal<std::string> {};
struct FavorOfferDeactivationAnimComplete : Signal<> {};
struct StoreRewardedEnabled : Signal<> {};
struct StoreRewardedGiven : Signal<> {};
/// A product is the player's. Whoever sells more than the catalogue lists gives the rest now, in the same write; it
/// may have been paid in an earlier run.
struct IAPProductHandedOut : Signal<std::string /* product */> {};
struct SeatPassIAPUpdated : Signal<> {};
/// Product, its rewards, and whether it was restored.
struct SeatPassIAPPurchased : Signal<std::string, RewardSignalMetas, bool> {};

}  // namespace Common
