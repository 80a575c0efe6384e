#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;

/// One panel of the main menu, and how the navigation bar shows it.
struct NavigationMenuItemMeta {
  ScreenId panel{};
  Engine::SpriteRef selectedSprite = nullptr;
  /// A term.
  std::string title;
  /// How news there are marked, where they are no gifts.
  Engine::SpriteRef markSprite = nullptr;
  BOOST_DESCRIBE_CLASS(NavigationMenuItemMeta, (), (panel, selectedSprite, title, markSprite), (), ())
};

/// One panel's button in the navigation bar. The selected one grows and rises.
class NavigationMenuItem : public Engine::Component {
 public:
  void Init(const NavigationMenuItemMeta& meta, int index);
  void SetSelected(float iconScale, float iconHeight, bool withAnimation);
  void SetDeselected();
  /// Marks that something waits there; seen only from other panels.
  void SetNotify(bool to);
  void SetHighlight(bool to);
  /// There is nothing yet but the word when it opens.
  void SetLocked(bool to);

 private:
  void ShowMarks();
  void MoveIcon(float height, float scale, bool withAnimation);

  Engine::Ref<CustomButton> button;
  /// What moves and grows.
  Engine::Ref<Engine::Object> iconRoot;
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Text> titleText;
  Engine::Ref<Engine::Object> notifierWidget, highlight, lock;
  std::string titleStyle = "Ink", selectedTitleStyle = "ButtonPlum";
  float restHeight = 10;

  Engine::Sequence movement;
  bool isSelected = false, isNotify = false, isHighlighted = false;
  BOOST_DESCRIBE_CLASS(NavigationMenuItem, (), (), (),
                       (button, iconRoot, icon, titleText, notifierWidget, highlight, lock, titleStyle,
                        selectedTitleStyle, restHeight))
};

}  // namespace UI
