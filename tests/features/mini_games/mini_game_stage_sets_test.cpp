/*
 * Checks how stage sets are chosen from a remote text, a second text that replaces queues by set
 * id and the game's own text, and how cycles and stage numbers wrap.
 */
#include "features/mini_games/mini_game_stage_sets.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

constexpr std::string_view Own = R"([{"id":"a","queue":["a1","a2"]},{"id":"b","queue":["b1"]}])";

TEST(MiniGameStageSets, PlaysASetInEachCycle) {
  MiniGameStageSets sets;
  sets.Initialize("", R"([{"id":"b","queue":["x1","x2","x3"]},{"id":"nobody","queue":["n"]}])", Own);
  const std::pair<int, std::string> cycles[] = {{0, "a"}, {1, "a"}, {2, "b"}, {3, "a"}, {4, "b"}};
  // Cycles count from 1 and alternate between the two sets; cycle 0 plays the first one too.
  for (const auto& [cycle, id] : cycles) EXPECT_EQ(sets.SetId(cycle), id) << cycle;
  EXPECT_EQ(sets.StageCount(2), 3);
  EXPECT_EQ(sets.StageId(2, 1), "x2");
  // Past the end the queue starts again, 3 % 3 = 0, whereas a negative number gives the first
  // stage, not the last.
  EXPECT_EQ(sets.StageId(2, 3), "x1");
  EXPECT_EQ(sets.StageId(1, -1), "a1");
}

TEST(MiniGameStageSets, KeepsItsOwnWhereNothingElseCanBePlayed) {
  MiniGameStageSets sets;
  for (const char* remote : {"", "{broken", "[]", R"([{"id":"z","queue":[]}])"}) {
    sets.Initialize(remote, "", Own);
    EXPECT_EQ(sets.StageId(1, 0), "a1") << remote;
  }
  sets.Initialize(R"([{"id":"r","queue":["r1"]}])", "", Own);
  EXPECT_EQ(sets.StageId(5, 0), "r1");
  const auto isKnown = [](const std::string& stage) { return stage != "gone"; };
  // One unknown stage rules out the whole remote set, so the own set "a" is played, with x1 as its
  // replaced queue.
  sets.Initialize(R"([{"id":"r","queue":["r1","gone"]}])", R"([{"id":"a","queue":["x1"]}])", Own, isKnown);
  EXPECT_EQ(sets.StageId(1, 0), "x1");
  // Here the replacement holds the unknown stage, so "r" keeps its queue.
  sets.Initialize(R"([{"id":"r","queue":["r1"]}])", R"([{"id":"r","queue":["gone"]}])", Own, isKnown);
  EXPECT_EQ(sets.StageId(1, 0), "r1");
  sets.Initialize("", "", "");
  EXPECT_EQ(sets.StageId(1, 0), "");
}

}  // namespace
}  // namespace Game
