/*
 * Checks how counted conditions end a level. Updates lower a checker towards zero, the controller
 * then reports a result with its success and what failed, and lookups go by condition and type.
 */
#include "level/core/ending_conditions.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

using Id = LevelEndingCondition;

const LevelEndingConditionData lives{Id::Life, ReachResultType::Fail, ProgressType::Decreasing, 2, {}};
const LevelEndingConditionData seats{
    Id::SeatedCharacter, ReachResultType::Success, ProgressType::Decreasing, 1, {}};

TEST(EndingConditions, EndALevelOnce) {
  LevelEndConditionCheckerController level({lives, seats});
  EXPECT_FALSE(level.IsCheckersFinishesGame());
  // Updates are taken away from what is left, so -1 adds a life and the start value grows from 2
  // to 3.
  level.UpdateChecker(Id::Life, {}, -1);  // a life brought along
  EXPECT_EQ(level.GetChecker(Id::Life)->StartValue(), 3);
  // One more than the three lives there are: the count stops at 0.
  for (int i = 0; i < 4; ++i) level.UpdateChecker(Id::Life, {}, 1);
  ASSERT_TRUE(level.IsCheckersFinishesGame());
  EXPECT_FALSE(level.IsCheckersFinishesGame()->success);
  EXPECT_EQ(level.IsCheckersFinishesGame()->failing, Id::Life);
  EXPECT_EQ(level.GetCurrent(Id::Life), 0);

  level.UpdateChecker(Id::SeatedCharacter, {}, 1);  // the last seat in the same moment
  // Success wins over the earlier fail, yet the failing condition is still remembered.
  EXPECT_TRUE(level.IsCheckersFinishesGame()->success);
  EXPECT_EQ(level.IsCheckersFinishesGame()->failing, Id::Life);

  int forced = 0;
  Engine::Owner listener;
  // Adds up the flag, so only calls with true are counted.
  listener.Listen(level.OnCheckerUpdated, [&](const LevelEndConditionChecker&, bool f) { forced += f; });
  level.SetCheckerCurrent(Id::Life, {}, 2);  // a continue
  EXPECT_EQ(level.GetCurrent(Id::Life), 2);
  EXPECT_EQ(forced, 1);
  EXPECT_EQ(level.GetCurrent(Id::Time), -1);
}

TEST(EndingConditions, TellTypesApart) {
  LevelEndingConditionData typed = lives;
  typed.type = 7;
  LevelEndConditionCheckerController level({typed});
  // A checker made with a type is not found without it.
  EXPECT_EQ(level.GetChecker(Id::Life), nullptr);
  EXPECT_EQ(level.GetChecker(Id::Life, 8), nullptr);
  EXPECT_NE(level.GetChecker(Id::Life, 7), nullptr);
  EXPECT_TRUE(level.IsCheckersFinishesGame()->success);  // nothing is left to reach
}

}  // namespace
}  // namespace Game
