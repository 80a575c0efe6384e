#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/signals.h"
#include "engine/core/component.h"
#include "menu/navigation_menu_item.h"
#include "ui/frame/screen_properties.h"

namespace UI {

/// Turns what the game asks for into screens: at once, or when its turn has come on the menu.
class UIManager : public Engine::Component {
 public:
  /// Where the menu opens. Counted from the left.
  static constexpr int HomePanelIndex = 2;

  static void HideAllMenuElements();

 protected:
  void OnCreate() override;

 private:
  void OnLoadingFinished();
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void OnDisplayMenu(const Game::ReturnToMenuData& data);
  void OnForcedPopup(ScreenId id, const std::shared_ptr<WindowProperties>& properties);
  void OnBlockUserInput(const std::string& id, bool block);
  void SetBlocks(std::vector<std::string> to);
  void OnMenuPanelSelected(int index);
  /// Makes all panels of the menu and the bar below them.
  void PrepareMenu();

  /// Who keeps the player from touching anything.
  std::vector<std::string> blocks;
  /// The menu from left to right.
  std::vector<NavigationMenuItemMeta> menuPanels;
  BOOST_DESCRIBE_CLASS(UIManager, (), (), (), (menuPanels))
};

}  // namespace UI
