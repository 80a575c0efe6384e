#include "ui/widgets/custom_button.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas_group.h"
#include "engine/data/template.h"
#include "support/own_folder.h"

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

}  // namespace
}  // namespace UI
