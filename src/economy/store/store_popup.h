#pragma once

#include "economy/hud/currency_panel_info.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/ui_signals.h"

namespace UI {

struct StoreAreaProperties;

struct StorePopupProps : WindowProperties {
  StorePopupProps() = default;
  explicit StorePopupProps(const RequestOpenStorePopup& request)
      : CanClose(request.canClose),
        customScreenName(request.caller),
        PurchaseAction(request.onPurchase),
        preventRewardAnimation(request.withoutRewardAnimation) {}
  /// Whether the player has got enough by now, asked after each purchase.
  CanCloseHandler CanClose;
  /// Who sent the player here; itself where nobody did.
  std::string customScreenName = "StorePopup";
  std::function<void()> PurchaseAction;
  bool preventRewardAnimation = false;
};

/// The store in front of whatever lacks coins.
class StorePopup : public PopupBase<StorePopupProps> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void OnRequestClose();

  Engine::Ref<Engine::Object> container;
  CurrencyPanelRequest currencyPanel;
  std::shared_ptr<StoreAreaProperties> storeAreaProperties;
  BOOST_DESCRIBE_CLASS(StorePopup, (PopupScreen), (), (), (container))
};

}  // namespace UI
