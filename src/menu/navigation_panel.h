#pragma once

#include <vector>

#include "engine/data/template.h"
#include "menu/navigation_menu_item.h"
#include "ui/frame/menu_component_slide_animatable.h"
#include "ui/frame/screen.h"

namespace UI {

/// The bar at the foot of the main menu: a button for each panel, and a plate that lies under the selected one and
/// follows the row while it moves.
class NavigationPanel : public APanelController<>, public IMenuComponentSlideAnimatable {
 public:
  void Initialize(const std::vector<NavigationMenuItemMeta>& metas, int startIndex);
  Engine::Tween Slide() override { return SlideUp(*bar); }

 private:
  void MoveHighlight(float position);
  void SelectedIndexChanged(int index);
  /// The selected item takes twice the room of any other.
  void SetItemAnchors(int selected);
  void Select(int index, bool withAnimation);
  int Count() const { return static_cast<int>(items.size()); }

  Engine::Ref<Engine::Object> scrollHighlight, itemParent, bar;
  Engine::Template itemTemplate;
  float menuItemMoveYPosition = 60, middleIconScaleMult = 1.6f, sideIconScaleMult = 1.3f;

  std::vector<Engine::Ref<NavigationMenuItem>> items;
  int lastSelectedIndex = -1;
  BOOST_DESCRIBE_CLASS(NavigationPanel, (PanelScreen), (), (),
                       (scrollHighlight, itemParent, bar, itemTemplate, menuItemMoveYPosition, middleIconScaleMult,
                        sideIconScaleMult))
};

}  // namespace UI
