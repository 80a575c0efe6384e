#include "features/win_streak/win_streak_event_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/running_game.h"

namespace Game {
namespace {

TEST(WinStreak, SharesItsCoinsRoundedUp) {
  RunningGame game;
  WinStreakEventSaveData::remainingTotalUserCount = 3;
  EXPECT_EQ(AppManager::GetManager<WinStreakEventManager>()->GoldEarnAmount(), 667);
}

}  // namespace
}  // namespace Game
