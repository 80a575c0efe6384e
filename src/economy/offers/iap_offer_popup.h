#pragma once

#include <string>

#include "ui/frame/popup_base.h"

namespace Game {
class IAPOfferManager;
}

namespace UI {

class IAPPriceButton;

struct IAPOfferPopupProperties : WindowProperties {
  IAPOfferPopupProperties() = default;
  IAPOfferPopupProperties(std::string caller, Engine::Completion<bool> closed)
      : caller(std::move(caller)), closed(std::move(closed)) {}
  /// Who opened it.
  std::string caller;
  /// Hears once whether the offer was bought.
  Engine::Completion<bool> closed;
};

/// The popup of an offer: shows its price and buys it. Derive from it, and name the offer.
class IAPOfferPopup : public PopupBase<IAPOfferPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  /// None before the game's scene is there.
  virtual Game::IAPOfferManager* Offer() const = 0;

 private:
  void OnBuyClicked();
  void OnPurchaseResult(bool bought);

  Engine::Ref<IAPPriceButton> buyButton;
  Engine::Ref<CustomButton> noThanksButton;
  bool isPurchased = false;
  BOOST_DESCRIBE_CLASS(IAPOfferPopup, (PopupScreen), (), (), (buyButton, noThanksButton))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::IAPOfferPopup>();
}  // namespace Engine
