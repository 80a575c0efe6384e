/*
 * Checks that buttons which spend a SkipIt stay in step with the one amount they share, and that a
 * click is charged once at most. The buttons are built from the real template in a played game,
 * and the tests read the saved amount after clicking.
 */
#include "economy/skip_it_widget.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/data/template.h"
#include "support/own_folder.h"

namespace UI {
namespace {

TEST(SkipItWidget, PromisesNoZiriZaThatWentElsewhere) {
  const Engine::OwnFolder folder;
  const Game::PlayedGame game;
  Game::GlobalSaveData::SkipIt.SetAmount(1);
  const auto make = [] {
    auto& button =
        *Engine::Template::Load("widgets/skip_it_button").Build<SkipItWidget>(&Engine::ScreenCanvas::Get().Self());
    button.SetData({});
    return Engine::Ref(button);
  };
  // Both are built while one SkipIt is left. The first spends it, and the second has to change its
  // icon without being clicked itself.
  const auto first = make(), second = make();
  const auto icon = [](const SkipItWidget& of) {
    return of.Self().Find("Icon")->Get<Engine::Image>()->GetSprite();
  };
  EXPECT_EQ(icon(*second), Engine::FindSprite("icon_ziri_za"));
  first->Clicked();
  EXPECT_EQ(Game::GlobalSaveData::SkipIt.Amount(), 0);
  EXPECT_EQ(icon(*second), Engine::FindSprite("icon_video"));
}

TEST(SkipItWidget, IsPaidOnceWhileItAsksWhetherItCanBeHad) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  Game::GlobalSaveData::SkipIt.SetAmount(3);
  auto& button =
      *Engine::Template::Load("widgets/skip_it_button").Build<SkipItWidget>(&Engine::ScreenCanvas::Get().Self());
  // The answer takes a second, which leaves time for another click while the question is open.
  button.SetData({.canBeHad = []() -> Engine::Task<bool> {
    co_await Engine::Seconds(1);
    co_return true;
  }});
  button.Clicked();
  button.Clicked();
  game.world.Run(2);
  // Two clicks during one question cost one: 3 becomes 2.
  EXPECT_EQ(Game::GlobalSaveData::SkipIt.Amount(), 2);
  button.Clicked();
  button.Self().SetActive(false);  // the player went elsewhere
  // The answer comes while the button is inactive, so nothing may be taken and the amount stays 2.
  game.world.Run(2);
  EXPECT_EQ(Game::GlobalSaveData::SkipIt.Amount(), 2);
}

}  // namespace
}  // namespace UI
