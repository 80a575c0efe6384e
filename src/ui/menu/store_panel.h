#pragma once

#include "app/game_types.h"
#include "ui/menu/main_menu_panel.h"

namespace UI {

/// The player touched a counter at the top to get to the shop.
struct StorePanelOpeningParameters : AMainMenuPanelOpeningParameters {
  explicit StorePanelOpeningParameters(Game::ConsumableItemType touched) : NavigationHud(touched) {}
  Game::ConsumableItemType NavigationHud;
};

/// The menu's first panel.
class StorePanel : public AMainMenuPanelController {
 protected:
  void OnMainMenuSelectedIndexChanged(bool withNavigationButton) override;
  BOOST_DESCRIBE_CLASS(StorePanel, (AMainMenuPanelController), (), (), ())
};

}  // namespace UI
