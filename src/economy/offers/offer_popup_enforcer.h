#pragma once

#include "economy/store/iap_offer_manager.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

/// Opens an offer by itself. At each return to the menu only one does, the most important one, and none where the
/// player is told something else; the others are asked again at the next return.
class OfferPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const final;
  PopupUrgency Urgency() const override { return PopupUrgency::Offer; }

 protected:
  /// The player is on the menu: may it open now? Asking changes nothing.
  virtual bool IsDue() const = 0;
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
