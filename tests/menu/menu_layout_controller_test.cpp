#include "menu/menu_layout_controller.h"

#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/core/world.h"
#include "engine/data/template.h"

namespace UI {
namespace {

TEST(MenuLayoutController, ShowsFewButtonsLarger) {
  Engine::World world;
  Engine::Object& panel = Engine::Template::Load("screens/home_panel").Build(&Engine::ScreenCanvas::Get().Self());
  auto& layout = *panel.GetInChildren<MenuLayoutController>();
  const Engine::Object& column = *layout.LeftColumn();
  const float height = column.AnchoredPosition().y;

  struct {
    int left, right;
    bool larger;
  } const cases[] = {{6, 6, false}, {5, 5, true}, {0, 5, true}, {6, 0, false}, {5, 5, true}, {5, 6, false}};
  for (const auto& [left, right, larger] : cases) {
    layout.UpdateLayout(left, right);
    EXPECT_EQ(column.LocalScale().x, larger ? 1.05f : 1) << left << ", " << right;
    EXPECT_EQ(column.AnchoredPosition().y, larger ? height - 150 : height) << left << ", " << right;
  }
}

}  // namespace
}  // namespace UI
