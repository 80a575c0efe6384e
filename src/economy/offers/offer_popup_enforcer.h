#pragma once

#include "economy/store/iap_offer_manager.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

/// Opens an offer by itself. Of all offers only one does so at each return to the menu, the most important one; the
/// others are asked again at the next return.
class OfferPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const final;

 protected:
  void OnCreate() override;
  void OnPopupEnforced() override { hasOneOpened = true; }
  /// The player is on the menu: may it open now? Asking changes nothing.
  virtual bool IsDue() const = 0;

 private:
  static inline bool hasOneOpened = false;
  BOOST_DESCRIBE_CLASS(OfferPopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// For an offer that says in its `Openings` when it opens. Derive from `IAPOfferPopupEnforcerOf<MyOffer>`.
class IAPOfferPopupEnforcer : public OfferPopupEnforcer {
 public:
  UI::ScreenId ScreenId() const override;

 protected:
  void OnCreate() override;
  bool IsDue() const override;
  WindowPropertiesPtr MakeWindowProperties() const override;
  void OnPopupEnforced() override;
  virtual Game::IAPOfferManager* Offer() const = 0;
  BOOST_DESCRIBE_CLASS(IAPOfferPopupEnforcer, (OfferPopupEnforcer), (), (), ())
};

template <class Manager>
class IAPOfferPopupEnforcerOf : public IAPOfferPopupEnforcer {
 protected:
  Game::IAPOfferManager* Offer() const override { return Manager::Instance(); }
};

}  // namespace UI
