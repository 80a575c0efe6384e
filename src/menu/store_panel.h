#pragma once

#include "app/game_types.h"
#include "menu/main_menu_panel.h"

namespace UI {

/// The player touched a counter at the top to get to the shop.
struct StorePanelOpeningParameters : AMainMenuPanelOpeningParameters {
  explicit StorePanelOpeningParameters(Game::ConsumableItemType touched) : NavigationHud(touched) {}
  Game::ConsumableItemType NavigationHud;
};

/// The menu's first panel: the store.
class StorePanel : public AMainMenuPanelController {
 protected:
  void OnCreate() override;
  void OnMainMenuSelectedIndexChanged(bool withNavigationButton) override;
  void OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) override;

 private:
  void ShowStore(bool atSkipIts);

  Engine::Ref<Engine::Object> container;
  /// What the navigation bar covers.
  float bottomOffset = 175;
  BOOST_DESCRIBE_CLASS(StorePanel, (AMainMenuPanelController), (), (), (container, bottomOffset))
};

}  // namespace UI
