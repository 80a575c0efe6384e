#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "app/unlockable_feature.h"
#include "economy/offers/offer_openings.h"
#include "engine/core/component.h"
#include "engine/core/object.h"

namespace SDK {
struct BundleContentInfo;
}

namespace Game {

/// What offers are called where one is asked for.
NAMED_ENUM(IAPOfferType, None = 0, PiggyBank = 1, NoAds = 2, MediumPack = 3, ChristmasPack = 4, ValentinesPack = 5,
           EasterPack = 6, SummerPack = 7, AutumnPack = 8, HalloweenPack = 9, BlackFridayPack = 10,
           TicketFavorOffer = 11, FailFavorOffer = 12)

/// An offer sells one product at a time. It knows what that is, when it may be offered, and what it costs; popups
/// and buttons ask it and buy through it. Derive from `IAPOfferManagerOf<MyOffer>`.
class IAPOfferManager : public Engine::Component, public IManager, public UnlockableFeature {
 public:
  /// With true once the player has closed the popup about the purchase.
  Engine::Event<bool> PurchaseResultEvent;
  /// `ItemRewards` was read anew.
  Engine::Event<> OnStoreInfoUpdated;
  std::vector<RewardData> ItemRewards;

  virtual std::string OfferProductId() const = 0;
  virtual Game::IAPOfferType IAPOfferType() const = 0;
  /// When its popup opens by itself; none for one that never does.
  virtual std::optional<OfferOpenings> Openings() const { return {}; }
  bool Purchasable() const { return !Locked() && PurchasableWithoutLock(); }
  virtual bool PurchasableWithoutLock() const;
  virtual bool CheckPrerequisites() const;
  float IAPPrice() const;
  std::string IAPCurrencyCode() const;
  /// Who buys it is free of advertisements.
  bool PremiumProvider() const;
  std::optional<SDK::BundleContentInfo> BundleContentInfo() const;
  /// Nothing flies to the counters outside of the menu.
  virtual bool PreventRewardAnimation() const;
  virtual Game::DiffInfo DiffInfo() const { return {DiffReason(), DiffReasonAction(), {}, {}}; }

  virtual void Purchase(const std::string& screenName, const std::string& placement);
  void TryUpdateStoreInfo();

  void Initialize() override;

 protected:
  void OnCreate() override;
  virtual Game::DiffReason DiffReason() const = 0;
  virtual Game::DiffReasonAction DiffReasonAction() const = 0;
  virtual void UpdateStoreInfo();
  virtual void OnPurchaseSuccess(const RewardSignalMetas& rewards);
  virtual void OnPurchaseFailed() { PurchaseResultEvent(false); }
  /// The player has seen that the purchase is done: now the rewards are shown.
  virtual void HandleCloseActionOnPurchaseCompletePopup(const RewardSignalMetas& rewards);

 private:
  bool initialized = false;
  BOOST_DESCRIBE_CLASS(IAPOfferManager, (), (), (), ())
};

/// `Base` is what several offers of one kind share.
template <class T, class Base = IAPOfferManager>
class IAPOfferManagerOf : public Base {
 public:
  /// None before the game's scene is there.
  static T* Instance() { return static_cast<T*>(instance.Get()); }

 protected:
  void OnCreate() override {
    if (instance) return this->Self().Destroy();
    instance = Engine::Ref<IAPOfferManager>(*this);
    Base::OnCreate();
  }

 private:
  static inline Engine::Ref<IAPOfferManager> instance;
};

}  // namespace Game
