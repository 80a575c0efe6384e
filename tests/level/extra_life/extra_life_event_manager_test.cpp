/*
 * Plays an extra life streak purely through signals: finished levels and story progress are
 * dispatched, and the saved streak and the event's state are read back. A running game has to
 * begin the manager first. The steps build on one another, because the streak is static and
 * carries over from block to block.
 */
#include "level/extra_life/extra_life_event_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/running_game.h"
#include "app/signals.h"

namespace Game {
namespace {

using Event = ExtraLifeEventManager;
using Save = ExtraLifeEventSaveData;

void Finish(bool won, int times = 1, GameBaseType type = GameBaseType::StoryBased) {
  LevelResultDataContainer result;
  result.gameBaseType = type;
  result.isSuccess = won;
  for (int i = 0; i < times; ++i) Engine::Dispatch<GameplayFinishedCompletely>(result);
}

// The amount is set before the signal, so whoever hears of the progress already finds the new
// level.
void ReachLevel(int level) {
  GlobalSaveData::Level.SetAmount(level);
  Engine::Dispatch<Common::ProgressEarnedGiven>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, DiffInfo{});
}

TEST(ExtraLifeEvent, LastsFromTheTenthWinToTheNextLoss) {
  const RunningGame game;
  Engine::Dispatch<Common::AddUnlockable>(game.Begin<Event>("extra_life"));
  ReachLevel(29);
  Finish(true, 3);
  EXPECT_EQ(Save::currentStreak, 0);  // not yet unlocked

  ReachLevel(30);
  Finish(true, 7);
  Finish(false);
  EXPECT_EQ(Save::currentStreak, 7);
  Finish(true, 1, GameBaseType::StoryBasedTutorial);
  EXPECT_FALSE(Event::IsActivated());
  // The loss left the seven wins standing, so these four carry the streak past ten.
  Finish(true, 4);
  EXPECT_TRUE(Event::IsActivated());
  EXPECT_EQ(Save::activationCount, 1);
  Finish(false);
  EXPECT_FALSE(Event::IsActivated());
  EXPECT_EQ(Save::currentStreak, 0);
  EXPECT_TRUE(Save::requestResetAnimation);

  // Where only rows count, every loss ends one.
  ExtraLifeEventRemoteConfig::ExtraLifeEventMode = 1;
  // Counts from 0 again after the loss that ended the event.
  Finish(true, 7);
  Finish(false);
  EXPECT_EQ(Save::currentStreak, 0);
  ExtraLifeEventRemoteConfig::ExtraLifeEventMode = 0;
}

}  // namespace
}  // namespace Game
