#pragma once

#include <vector>

#include "economy/hud/currency_panel_info.h"
#include "engine/data/template.h"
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
  void MakeLinks();
  void ShowItems();
  void ShowNotificationButton();

  Engine::Ref<DailyChainRewardFreeItem> freeRewardItem;
  /// In the order of the chain, as many as a day had so far. A day with fewer links leaves the last ones out.
  std::vector<Engine::Ref<DailyChainRewardUIItem>> rewardedItems;
  Engine::Template linkTemplate;
  Engine::Ref<Engine::Object> body, chain;
  float heightWithoutLinks = 0, linkHeight = 0;

  /// While notices aren't allowed.
  Engine::Ref<CustomButton> notificationButton;

  Engine::Ref<Game::DailyChainRewardManager> manager;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(DailyChainRewardPopup, (PopupScreen), (), (),
                       (freeRewardItem, linkTemplate, body, chain, heightWithoutLinks, linkHeight,
                        notificationButton))
};

}  // namespace UI
