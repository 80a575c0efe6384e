#pragma once

#include <vector>

#include "economy/hud/currency_panel_info.h"
#include "ui/frame/popup_base.h"

namespace Game {
class DailyChainRewardManager;
}

namespace UI {

class DailyChainRewardFreeItem;
class DailyChainRewardUIItem;

/// The rewards of a day.
class DailyChainRewardPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void ShowItems();
  void ShowNotificationButton();

  Engine::Ref<DailyChainRewardFreeItem> freeRewardItem;
  /// In the order of the chain. A day with fewer links leaves the last ones out.
  std::vector<Engine::Ref<DailyChainRewardUIItem>> rewardedItems;

  /// While notices aren't allowed.
  Engine::Ref<CustomButton> notificationButton;

  Engine::Ref<Game::DailyChainRewardManager> manager;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(DailyChainRewardPopup, (PopupScreen), (), (),
                       (freeRewardItem, rewardedItems, notificationButton))
};

}  // namespace UI
