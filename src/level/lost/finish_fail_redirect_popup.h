#pragma once

#include "economy/hud/currency_panel_info.h"
#include "ui/frame/popup_base.h"

namespace UI {

class MultiplierBoosterTimerWidget;

/// After a lost level, where no popup comes before the next: home, or once more.
class FinishFailRedirectPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override { currencyPanel.Reset(); }
  void OnCloseClicked() override;

 private:
  void OnRetryClicked();

  /// On the story's first level there is no menu to go to yet.
  bool hidesHomeOnFirstLevel = true;
  Engine::Ref<CustomButton> homeButton, retryButton;
  Engine::Ref<MultiplierBoosterTimerWidget> multiplierBoosterTimerWidget;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(FinishFailRedirectPopup, (PopupScreen), (), (),
                       (hidesHomeOnFirstLevel, homeButton, retryButton, multiplierBoosterTimerWidget))
};

}  // namespace UI
