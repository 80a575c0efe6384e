/*
 * Checks through signals which window the menu brings to the front, and when touches are blocked.
 * Each test starts its own running game, dispatches what the app would, lets the world run so that
 * the screens can follow, and then asks the UI frame or a listener for the outcome.
 */
#include "menu/ui_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/running_game.h"
#include "app/screen_id.h"
#include "features/weekly_leaderboard/weekly_leaderboard_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/input_block.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

TEST(UIManager, MovesTheMenuToWhatIsNewAndThenGoesOn) {
  Game::RunningGame game;
  Engine::Dispatch<Common::DisplayMenu>(Game::ReturnToMenuData{});
  Game::AppManager::Instance()->ChangeCurrentAppState(Game::AppState::Menu);
  const auto front = [] { return UIFrame::Instance()->GetCurrentWindowId(); };
  game.world.Run(1);
  EXPECT_EQ(front(), ScreenId::HomePanel);
  Engine::Dispatch<Game::WeeklyLeaderboardUnlocked>();
  Engine::Dispatch<OpenForcedPopup>(ScreenId::ExtraLifePopup, nullptr);
  // Both requests came in the same frame. After 0.3 seconds the leaderboard is in front, and the
  // popup has to wait its turn until the further second below.
  game.world.Run(0.3f);
  EXPECT_EQ(front(), ScreenId::WeeklyLeaderboardPanel);
  game.world.Run(1);
  EXPECT_EQ(front(), ScreenId::ExtraLifePopup);
}

TEST(UIManager, APopupThatIsAskedForTwiceClosesAtOnce) {
  Game::RunningGame game;
  for (int i = 0; i < 2; ++i) Engine::Dispatch<ShowPopup>(ScreenId::PoliciesPopup, nullptr);
  game.world.Run(1);
  EXPECT_TRUE(UIFrame::Instance()->IsScreenOpened(ScreenId::PoliciesPopup));
  // One close must be enough: a second copy left waiting would still be open after the next
  // second.
  UIFrame::Instance()->CloseCurrentWindow();
  game.world.Run(1);
  EXPECT_FALSE(UIFrame::Instance()->IsScreenOpened(ScreenId::PoliciesPopup));
}

TEST(UIManager, GivesTouchesBackOnlyWhereNobodyHoldsThemAnyMore) {
  Game::RunningGame game;
  bool isBlocked = false;
  Engine::Owner listener;
  listener.Listen<BlockUserInputStatusChanged>([&](bool to) { isBlocked = to; });
  {
    const InputBlock block("a level is fetched");
    // This block is never lifted by name; only the reset can remove it. The InputBlock above is
    // still in scope, so the reset must leave touches blocked, and they come back when that object
    // is destroyed. Had "forgotten" survived, the last check would fail.
    Engine::Dispatch<BlockUserInput>("forgotten", true);
    Engine::Dispatch<ForceResetBlockUserInput>();
    EXPECT_TRUE(isBlocked);
  }
  EXPECT_FALSE(isBlocked);
}

}  // namespace
}  // namespace UI
