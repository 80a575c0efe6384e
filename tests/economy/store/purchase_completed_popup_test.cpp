/*
 * Asks for the thanks popup twice in a row and checks that the second waits for the first. The
 * completions append their names when they run, which shows both the order and that neither runs
 * before its popup is continued.
 */
#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/task.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

TEST(PurchaseCompletedPopup, ThanksForOnePurchaseAfterTheOther) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  Game::AppManager::Instance()->ChangeToMenuState({Game::ReturnToMenuState::Win, {}});
  game.world.Run(4);
  UIFrame& frame = *UIFrame::Instance();
  std::string closed;
  // No game time passes between the two requests, so the second arrives before the first has been
  // dealt with.
  for (const char* name : {"first ", "second "})
    Engine::Dispatch<OpenPurchaseCompletedPopup>(Engine::Completion<>([&closed, name] { closed += name; }));
  const auto goOn = [&] {
    game.world.Run(2);
    ASSERT_TRUE(frame.IsScreenOpened(ScreenId::PurchaseCompletedPopup));
    frame.GetScreen(ScreenId::PurchaseCompletedPopup)->Self().Find("Continue")->Get<CustomButton>()->Clicked();
    game.world.Run(2);
  };
  game.world.Run(2);
  // The popup is open by now, yet opening alone completes nothing.
  EXPECT_EQ(closed, "");
  goOn();
  EXPECT_EQ(closed, "first ");
  goOn();
  EXPECT_EQ(closed, "first second ");
  EXPECT_FALSE(frame.IsScreenOpened(ScreenId::PurchaseCompletedPopup));
}

}  // namespace
}  // namespace UI
