/*
 * Builds the canvas popup and the scene of the level side by side and checks in tall, nearly
 * square and wide windows that the player's picture doesn't overlap the cannon.
 */
#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/window.h"
#include "features/mini_games/mini_game_scene.h"

namespace Game {
namespace {

using Engine::Template;
using Engine::Window;

TEST(BrickBreakerScreen, ThePlayersPictureStandsAboveTheCannonInEveryWindow) {
  Engine::World world;
  const auto& screen = Engine::ScreenCanvas::Get();
  const Engine::Object& popup = Template::Load("screens/brick_breaker_gameplay_popup").Build(&screen.Self());
  const auto* scene = Template::Load("bricks/level").Build<MiniGameScene>(nullptr);
  const Engine::Object &player = *popup.Find("Player"), &barrel = *scene->Self().Find("Barrel");
  const Engine::Rect cannon = barrel.Get<Engine::SpriteRenderer>()->LocalBounds();
  for (const auto& [width, height] : {std::pair{540, 1170}, {540, 960}, {600, 800}, {1920, 1080}}) {
    Window::SetSize(width, height);
    // The layout needs to run after a change of size before positions are compared.
    world.Run(0.1f);
    // Scene and canvas have their own coordinates, so the top of the barrel and the lower edge of
    // the picture are both brought into the view first.
    EXPECT_LT(scene->ToView(barrel.ToWorld().Apply({0, cannon.y + cannon.height})).y,
              screen.WorldToView(player.ToWorld().Apply({0, player.LocalRect().y})).y)
        << width << "x" << height;
  }
  Window::SetSize(Window::DefaultWidth, Window::DefaultHeight);
}

}  // namespace
}  // namespace Game
