/*
 * Builds the home panel at several window sizes and checks how the layout controller scales and
 * shifts the left button column for given button counts on each side. Every case gets a fresh
 * world and panel, so no shift carries over into the next.
 */
#include "menu/menu_layout_controller.h"

#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/graphics/window.h"

namespace UI {
namespace {

TEST(MenuLayoutController, ShowsFewButtonsLargerAndFitsManyIn) {
  struct {
    int width, height, left, right;
    float scale, down;
  } const cases[] = {
      {540, 1170, 6, 6, 1, 157},   {540, 1170, 5, 5, 1.05f, 150}, {540, 1170, 0, 5, 1.05f, 150},
      {540, 1170, 6, 0, 1, 157},   {360, 640, 6, 6, 1, 17},       {360, 640, 2, 3, 1.05f, 150},
      {1280, 720, 6, 6, 0.66f, 0}, {1280, 720, 2, 3, 1.05f, 150},
  };
  for (const auto& [width, height, left, right, scale, down] : cases) {
    Engine::Window::SetSize(width, height);
    Engine::World world;
    Engine::Object& panel = Engine::Template::Load("screens/home_panel").Build(&Engine::ScreenCanvas::Get().Self());
    auto& layout = *panel.GetInChildren<MenuLayoutController>();
    const Engine::Object& column = *layout.LeftColumn();
    // Read before UpdateLayout moves the column, because the table holds shifts and not positions:
    // 6 and 6 at 540 by 1170 must end 157 lower.
    const float top = column.AnchoredPosition().y;
    layout.UpdateLayout(left, right);
    EXPECT_NEAR(column.LocalScale().x, scale, 0.01f) << width << ": " << left << ", " << right;
    EXPECT_NEAR(column.AnchoredPosition().y, top - down, 1) << width << ": " << left << ", " << right;
  }
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
}

}  // namespace
}  // namespace UI
