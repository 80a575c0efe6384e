/*
 * Checks the coins shared among those left: 667 for each of three fits 2000 / 3 = 666.67, rounded
 * up.
 */
#include "features/win_streak/win_streak_event_manager.h"

#include <gtest/gtest.h>

#include "app/running_game.h"

namespace Game {
namespace {

TEST(WinStreak, SharesItsCoinsRoundedUp) {
  RunningGame game;
  const auto* streak = game.Begin<WinStreakEventManager>("win_streak");
  WinStreakEventSaveData::remainingTotalUserCount = 3;
  EXPECT_EQ(streak->GoldEarnAmount(), 667);
}

}  // namespace
}  // namespace Game
