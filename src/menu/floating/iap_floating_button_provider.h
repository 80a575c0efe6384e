#pragma once

#include "economy/store/iap_offer_manager.h"
#include "economy/store_signals.h"
#include "menu/floating/floating_button_data_provider.h"

namespace UI {

/// The name of the menu's button for this offer, as whoever opens the offer tells it.
std::string ToOfferKey(Game::IAPOfferType offer);

/// What the buttons of all offers share; derive from `IAPFloatingButtonProvider`.
class IAPFloatingButtonProviderBase : public IFloatingButtonDataProvider, public Engine::Owner {
 public:
  bool CheckCanShow() const override;
  FloatingButtonData EvaluateFloatingData() const override;
  int GetUnlockLevel() const override;
  void Subscribe() override;
  void OnButtonClicked(const std::function<void()>& click) override;

 protected:
  virtual Game::IAPOfferManager* Offer() const = 0;
  template <class Signal>
  void NotifyOn() {
    Listen<Signal>([this] { OnDataChanged(); });
  }

 private:
  void FollowStoreInfo();
};

/// For something to buy; T is its `IAPOfferManagerOf<T>`. A tap opens the offer's popup.
template <class T>
class IAPFloatingButtonProvider : public IAPFloatingButtonProviderBase {
 public:
  static T* OfferManager() { return T::Instance(); }

 protected:
  Game::IAPOfferManager* Offer() const override { return OfferManager(); }
};

}  // namespace UI
