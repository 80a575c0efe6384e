#include "ui/widgets/custom_button.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "support/own_folder.h"
#include "ui/widgets/generic_button.h"

namespace UI {
namespace {

using namespace Engine;

TEST(CustomButton, TellsOfEveryClickBeforeItsScreenDoes) {
  const OwnFolder folder;
  const Game::PlayedGame game;
  auto& button = *Template::Load("kit/button").Build<CustomButtonWithText>(nullptr);
  button.SetCustomButtonType(CustomButtonType::Settings);
  std::string heard;
  Owner listener;
  listener.Listen<Common::ButtonClicked>([&](CustomButtonType type) { heard += NameOf(type); });
  listener.Listen(button.Clicked, [&] { heard += " screen"; });
  button.OnPointerClick({});
  EXPECT_EQ(heard, "Settings screen");
  button.Self().Add<CanvasGroup>().SetInteractable(false);
  button.OnPointerClick({});
  EXPECT_EQ(heard, "Settings screen");
}

TEST(CustomButton, AFingerThatMovesLetsGoOfIt) {
  const OwnFolder folder;
  const Game::PlayedGame game;
  auto& button = *Template::Load("kit/button").Build<CustomButtonWithText>(nullptr);
  button.OnPointerDown({});
  EXPECT_EQ(button.CurrentState(), Selectable::State::Pressed);
  button.OnPointerMove({});
  EXPECT_EQ(button.CurrentState(), Selectable::State::Normal);
}

TEST(GenericButton, IsSmallerWhileItIsHeld) {
  World world;
  Object& object = Object::Make("Button");
  object.SetLocalScale({2, 2, 1});
  auto& button = object.Add<GenericButton>();
  button.OnPointerDown({});
  world.Run(1);
  EXPECT_NEAR(object.LocalScale().x, 1.84f, 0.001f);
  button.OnPointerUp({});
  world.Run(1);
  EXPECT_EQ(object.LocalScale().x, 2);
}

}  // namespace
}  // namespace UI
