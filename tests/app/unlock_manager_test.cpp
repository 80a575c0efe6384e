/*
 * Registers features with a JSON rule in a running game, feeds it progress and a new day, and
 * reads from each feature's text when it was locked or unlocked. A rule is a list of groups: what
 * stands in an "and" must hold together, and one group of the "or" is enough. Features and
 * progress both arrive as signals, so the game has to exist before the first Add.
 */
#include "app/unlock_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/item_types.h"
#include "app/running_game.h"
#include "app/signals.h"

namespace Game {
namespace {

// Everybody who reads them has to call their members alike, or the linker chooses between two descriptions.
static_assert(
    requires { JsonNamesOf(static_cast<UnlockConditionsToBeAnd**>(nullptr)); } &&
    requires { JsonNamesOf(static_cast<UnlockConditionsToBeOrd**>(nullptr)); });

struct Feature : Engine::Component, IUnlockable {
  std::string rule, heard;
  bool locked = true, available = true;
  bool Locked() const override { return locked; }
  bool Available() const override { return available; }
  // Read from the text at each call, which is why Add fills in the rule before it announces the
  // feature.
  UnlockConditionsToBeOrd UnlockConditions() const override { return UnlockConditionsToBeOrd::FromJson(rule); }
  void Unlock() override {
    locked = false;
    heard += "unlock ";
  }
  void Lock() override { heard += "lock "; }
};

Feature& Add(std::string_view rule, bool available = true) {
  auto& feature = Engine::Object::Make("Feature").Add<Feature>();
  feature.rule = rule;
  feature.available = available;
  Engine::Dispatch<AddUnlockable>(&feature);
  return feature;
}

void WinLevels(int count) {
  Engine::Dispatch<ProgressEarned>(ProgressSignalMeta{ProgressItemType::StoryLevel, count}, DiffInfo());
}

TEST(UnlockManager, UnlocksAsSoonAsOneGroupHolds) {
  RunningGame game;
  // A count of -1 is reached without any progress, so this one opens on being added.
  auto& atOnce = Add(R"({"or":[{"and":[{"type":"0","count":-1}]}]})");
  auto& third = Add(R"({"or":[{"and":[{"type":"0","count":3}]}]})");
  // Types may be numbers as well as strings. The first group needs 2 of type 0 and 1 of type 1,
  // the second 9 of type 0.
  auto& both =
      Add(R"({"or":[{"and":[{"type":0,"count":2},{"type":1,"count":1}]},{"and":[{"type":0,"count":9}]}]})");
  auto& off = Add(R"({"or":[{"and":[{"type":"0","count":1}]}]})", false);
  // A rule that can't be read keeps its feature locked, whatever is won later.
  auto& broken = Add("{broken");
  auto& secondDay = Add(R"({"or":[{"and":[{"type":"2","count":2}]}]})");
  EXPECT_EQ(atOnce.heard, "unlock ");
  EXPECT_EQ(third.heard, "lock ");
  EXPECT_EQ(off.heard, "");

  WinLevels(1);
  EXPECT_EQ(third.heard, "lock ");
  // Goes while it is still waiting; the next progress must cope with its absence.
  third.Self().DestroyNow();
  WinLevels(1);
  EXPECT_EQ(both.heard, "lock ");
  // Two levels were won already, so this star completes the first group.
  Engine::Dispatch<ProgressEarned>(ProgressSignalMeta{ProgressItemType::Star, 1}, DiffInfo());
  EXPECT_EQ(both.heard, "lock unlock ");
  // Now the second group holds too, but what is open isn't unlocked a second time.
  WinLevels(10);
  EXPECT_EQ(both.heard, "lock unlock ");
  EXPECT_EQ(broken.heard, "lock ");

  // One day on, the count of 2 is reached. The world has to run for the change of day to be
  // noticed.
  Engine::Clock::Advance(86400);
  game.world.Run(1.1f);
  EXPECT_EQ(secondDay.heard, "lock unlock ");
}

}  // namespace
}  // namespace Game
