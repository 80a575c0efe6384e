#pragma once

#include <boost/describe/class.hpp>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"

namespace UI {

class MainMenuScrollRect;

/// Which panel of the main menu is selected. Brings the row to rest on it after a drag, and moves there when asked.
class MainMenuScrollLayer : public Engine::Component {
 public:
  /// The panels are there.
  void Initialize(int menuCount, int selectedIndex);
  int SelectedIndex() const { return selectedIndex; }
  /// Where a panel lies: 0 for the first, 1 for the last.
  float GetScrollValueForSelectionIndex(int index) const { return static_cast<float>(index) * Step(); }

 protected:
  void OnCreate() override;
  void OnRectChanged() override;

 private:
  float Step() const { return menuCount > 1 ? 1 / static_cast<float>(menuCount - 1) : 0; }
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void OnDragEnded(float velocity);
  void NavigateTo(int index, bool withAnimation);
  /// A fast drag goes on by one panel; any other ends on the nearest.
  void ApplyFlick();
  void ReArrangeScrolls(bool withButton, bool withAnimation);

  Engine::Ref<MainMenuScrollRect> menuScrollRect;
  Engine::Ref<Engine::Object> backgroundImage;

  float scrollLastXValue = 0;
  /// Towards the last panel, of the drag that ended last, in canvas units a second.
  float scrollVelocityX = 0;
  int selectedIndex = -1, menuCount = 0;
  bool canAcceptScrollMoves = true;
  BOOST_DESCRIBE_CLASS(MainMenuScrollLayer, (), (), (), (menuScrollRect, backgroundImage))
};

}  // namespace UI
