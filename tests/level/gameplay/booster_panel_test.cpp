/*
 * Shows the booster panel in a running game and checks which booster plays its idle animation, and
 * which buttons are there at all. Locks and the remote switch are static, so they are set before
 * the panel is shown and the switch is put back afterwards.
 */
#include "level/gameplay/booster_panel.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/booster_widget.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

using Game::BoosterType;
using Boosters = Game::BoosterSystemSaveData;

struct BoosterPanelTest : testing::Test {
  // Gives one letter for each booster that still hops 4 seconds after an idle signal, over three
  // signals: "heh" means hint, eraser, hint.
  std::string WhoHops(bool hintLocked) {
    Boosters::SetBoosterLockStatus(BoosterType::Hint, hintLocked);
    Boosters::SetBoosterLockStatus(BoosterType::Eraser, false);
    panel.Show(Game::GameBaseType::StoryBased, false);
    std::string hops;
    for (int i = 0; i < 3; ++i) {
      Engine::Dispatch<Game::IdlePlayConditionsMet>();
      game.world.Run(4);
      hops += hint.IsIdleAnimPlaying() ? "h" : "";
      hops += eraser.IsIdleAnimPlaying() ? "e" : "";
    }
    return hops;
  }

  // The order counts: the references below are looked up in a window that exists only once the
  // game does.
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  const Engine::Object& window = UIFrame::Instance()->GetScreen(ScreenId::GameplayWindow)->Self();
  BoosterPanel& panel = *window.GetInChildren<BoosterPanel>(false);
  BoosterWidget &hint = *panel.Self().Find("HintBooster")->Get<BoosterWidget>(),
                &eraser = *panel.Self().Find("EraserBooster")->Get<BoosterWidget>();
};

TEST_F(BoosterPanelTest, BoostersTakeTurnsInAskingToBeNoticed) {
  EXPECT_EQ(WhoHops(false), "heh");
  EXPECT_EQ(WhoHops(true), "eee");
  Engine::Dispatch<Game::IdlePlayCancelled>();
  // Cancelling lets the current hop finish instead of cutting it short.
  EXPECT_TRUE(eraser.IsIdleAnimPlaying());
  game.world.Run(4);
  EXPECT_FALSE(eraser.IsIdleAnimPlaying());
}

TEST_F(BoosterPanelTest, TheEraserCanBeSwitchedOff) {
  Game::BoosterSystemRemoteConfig::IsEraserBoosterEnabled = false;
  panel.Show(Game::GameBaseType::StoryBased, false);
  EXPECT_FALSE(eraser.Self().IsActive());
  EXPECT_TRUE(hint.Self().IsActive());
  Game::BoosterSystemRemoteConfig::IsEraserBoosterEnabled = true;
}

}  // namespace
}  // namespace UI
