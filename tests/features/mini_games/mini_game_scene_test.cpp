/*
 * Drives a mini-game scene with simulated touches and checks who receives them, and what the
 * screen shows, during a tutorial and after it. The fixture builds the gameplay screen and the
 * scene and switches mini-game input on; its helpers place tappable objects in the world and turn
 * world points into touches. Touches go through the engine's input frame by frame, so a test can
 * check the results as soon as a helper returns.
 */
#include "features/mini_games/mini_game_scene.h"

#include <gtest/gtest.h>

#include "engine/canvas/button.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "events/framework/mini_game_layers.h"
#include "features/mini_games/mini_game_input.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"

namespace Game {
namespace {

using Engine::Vec2;

struct Cushion : Engine::Component, IMiniGameTappable {
  void OnTapped() override { ++taps; }
  int taps = 0;
};

struct MiniGameSceneTest : testing::Test, Engine::Owner {
  Engine::World world;
  UI::MiniGameTutorialView* view = nullptr;
  MiniGameScene* scene = nullptr;

  MiniGameSceneTest() {
    Engine::Object& screen =
        Engine::Template::Load("mini_games/gameplay").Build(&Engine::ScreenCanvas::Get().Self());
    view = screen.GetInChildren<UI::MiniGameTutorialView>();
    scene = Engine::Template::Load("mini_games/scene").Build<MiniGameScene>(nullptr);
    Engine::Dispatch<MiniGameChangeInputState>(true);
  }
  Cushion& MakeCushion(Vec2 place) {
    Engine::Object& object = Engine::Object::Make("cushion", &scene->Self());
    object.SetPosition({place.x, place.y, 0});
    object.SetLayer(MiniGameLayers::MiniGameItemLayer);
    object.Add<Engine::SpriteRenderer>().sprite = Engine::FindSprite("cauldron_slot");
    object.Add<Engine::Collider>().size = {2, 2};
    return object.Add<Cushion>();
  }
  Engine::Button& MakeButton(Vec2 place) {
    Engine::Object& canvas = Engine::Object::Make("canvas", &scene->Self());
    canvas.UseRect();
    canvas.SetSize({300, 100});
    canvas.SetPosition({place.x, place.y, 0});
    // 300 by 100 canvas units at a scale of 0.01 make a button of 3 by 1 in the world.
    canvas.SetLocalScale({0.01f, 0.01f, 1});
    canvas.Add<Engine::Canvas>();
    canvas.Add<Engine::Image>().color = {1, 0, 0, 1};
    return canvas.Add<Engine::Button>();
  }
  /// A finger comes down at the first point of the screen and goes on to the others, one a frame.
  void Touch(const std::vector<Vec2>& way) {
    Engine::Input::Press(0, way.front());
    // The first round moves to the pressed point itself, so a way of one point is a press that
    // lasts a frame without moving.
    for (const Vec2 point : way) {
      Engine::Input::Move(0, point);
      world.RunFrame(0.02f);
    }
    Engine::Input::Release(0);
    world.RunFrame(0.02f);
  }
  void Tap(Vec2 place) { Touch({scene->LevelCamera().WorldToScreen(place)}); }
  // Draws the screen into a small picture and adds up the three colour bytes, 0 to 765, at a point
  // given in view units from 0 to 1. View y runs against the row numbers: y = 1 reads row 0 and y
  // = 0 reads row 584.
  static int Brightness(Vec2 view) {
    Engine::Texture picture(270, 585);
    Engine::DrawScreen(picture);
    const std::uint32_t color =
        picture.ColorRow(584 - static_cast<int>(view.y * 584))[static_cast<int>(view.x * 269)];
    return static_cast<int>((color >> 16 & 255) + (color >> 8 & 255) + (color & 255));
  }
};

TEST_F(MiniGameSceneTest, LiftsThingsAboveTheVeilWhereTheyCanBeTapped) {
  Cushion& left = MakeCushion({-3, 0});
  Cushion& right = MakeCushion({3, 0});
  Engine::Button& button = MakeButton({0, 4});
  int clicks = 0;
  Listen(button.Clicked, [&] { ++clicks; });
  world.RunFrame(0.02f);
  Tap({-3, 0});
  Tap({0, 4});  // a button on a canvas of the world
  EXPECT_EQ(left.taps, 1);
  EXPECT_EQ(clicks, 1);
  const int bright = Brightness(scene->ToView({-3, 0}));

  scene->ShowTutorialCamera(true);
  view->Darken(true);
  Engine::Dispatch<MiniGameTutorialStarted>();
  scene->Lift(left.Self());
  // The button hasn't been lifted yet, so the tap must not reach it and the count stays at 1.
  Tap({0, 4});
  EXPECT_EQ(clicks, 1);
  scene->Lift(button.Self());
  world.RunFrame(0.02f);
  EXPECT_EQ(Brightness(scene->ToView({-3, 0})), bright);
  // Both cushions use the same sprite, so the brightness taken from the left one before the veil
  // serves as the measure for the right one too.
  EXPECT_LT(Brightness(scene->ToView({3, 0})), bright / 2);
  Tap({-3, 0});
  Tap({3, 0});
  Tap({0, 4});
  EXPECT_EQ(left.taps, 2);
  EXPECT_EQ(right.taps, 0);
  EXPECT_EQ(clicks, 2);

  scene->PutDownAll();
  view->HideAll();
  Engine::Dispatch<MiniGameTutorialCompleted>();
  EXPECT_EQ(left.Self().Layer(), MiniGameLayers::MiniGameItemLayer);
  Tap({3, 0});
  Tap({0, 4});
  EXPECT_EQ(right.taps, 1);
  EXPECT_EQ(clicks, 3);
}

TEST_F(MiniGameSceneTest, TellsTouchesAsPointsOfTheScreen) {
  std::vector<std::string> told;
  Vec2 way;
  Listen<MiniGamePointerDown>([&](Vec2 at) { told.push_back("down " + std::to_string(static_cast<int>(at.x))); });
  Listen<MiniGamePointerUp>([&](Vec2 at) { told.push_back("up " + std::to_string(static_cast<int>(at.x))); });
  Listen<MiniGamePointerClick>([&](Vec2) { told.push_back("click"); });
  Listen<MiniGameDragBegin>([&](Vec2 at) { told.push_back("drag " + std::to_string(static_cast<int>(at.x))); });
  Listen<MiniGamePointerDrag>([&](Vec2 delta) { way += delta; });
  Touch({{100, 500}});
  Touch({{100, 500}, {200, 500}, {250, 500}});
  // A still finger gives a click and no drag. In the second touch the drag is told from the
  // pressed point, 100, not from where the movement was noticed; the movements of 100 and 50 add
  // up to 150, too far for a click.
  EXPECT_EQ(told, (std::vector<std::string>{"down 100", "up 100", "click", "down 100", "drag 100", "up 250"}));
  EXPECT_EQ(way, Vec2(150, 0));

  // A finger that slips a little taps all the same.
  told.clear();
  Touch({{100, 500}, {112, 500}});
  EXPECT_EQ(told, (std::vector<std::string>{"down 100", "drag 100", "up 112", "click"}));

  // As little in a wide window, where everything is smaller.
  told.clear();
  Engine::Window::SetSize(1280, 800);
  Touch({{600, 400}, {640, 400}});
  EXPECT_EQ(told, (std::vector<std::string>{"down 600", "drag 600", "up 640"}));
  // The window size outlives the test, so it is put back for the next ones.
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
}

}  // namespace
}  // namespace Game
