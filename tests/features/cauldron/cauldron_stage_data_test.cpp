/*
 * Plays a guessing game in which items have to be put in the right order. Place fills the free
 * slots of the last row, and EvaluateLastRow compares that row with the solution and, unless the
 * stage is completed, leaves a row that already holds what was right.
 */
#include "features/cauldron/cauldron_stage_data.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

using Ids = std::vector<std::string>;

struct CauldronStage : testing::Test {
  CauldronStageData stage{{"A", "B", "C"}};

  EvaluationResult Guess(const Ids& ids) {
    for (const std::string& id : ids) stage.Place(id);
    return stage.EvaluateLastRow();
  }
};

TEST_F(CauldronStage, CarriesOverWhatIsRight) {
  for (const char* id : {"B", "A", "C"}) stage.Place(id);
  EXPECT_EQ(stage.GetLastRowNotCommittedTicketCount(), 3);
  EXPECT_EQ(stage.EvaluateLastRow(), EvaluationResult::IncorrectAttempt);
  // Of B, A, C only C is in its place. It is carried over and doesn't count as a ticket again.
  EXPECT_EQ(stage.rows.back().items, (Ids{"", "", "C"}));
  EXPECT_EQ(stage.GetLastRowNotCommittedTicketCount(), 0);
  EXPECT_EQ(stage.OfferedItems(), (Ids{"A", "B"}));

  stage.Place("A");
  EXPECT_EQ(stage.GetLastRowNotCommittedTicketCount(), 1);
  EXPECT_EQ(stage.EmptySlotCount(), 1);
  stage.TakeBack(0);
  EXPECT_EQ(stage.FirstEmptySlot(), 0);
  EXPECT_EQ(Guess({"A", "B"}), EvaluationResult::StageCompleted);
}

TEST_F(CauldronStage, GivesARepeatedGuessBack) {
  EXPECT_EQ(Guess({"A", "C", "B"}), EvaluationResult::IncorrectAttempt);
  // A was carried over, so C and B make the row A, C, B once more. No new row is added, and the
  // repeated items are taken out.
  EXPECT_EQ(Guess({"C", "B"}), EvaluationResult::SameAttempt);
  EXPECT_EQ(stage.rows.size(), 2u);
  EXPECT_EQ(stage.rows.back().items, (Ids{"A", "", ""}));
}

TEST_F(CauldronStage, KnowsWhatWasTriedWhere) {
  Guess({"B", "C", "A"});
  Guess({"C", "A", "B"});
  // Gives the number of the row in which the item was tried in that slot, or -1 if it never was.
  EXPECT_EQ(stage.FindTried("B", 0), 0);
  EXPECT_EQ(stage.FindTried("C", 0), 1);
  EXPECT_EQ(stage.FindTried("A", 0), -1);
}

TEST_F(CauldronStage, TeachesWithOneRightAndTwoWrong) {
  for (const Ids& ids : {Ids{"A", "B", "C"}, Ids{"C", "A", "B"}}) {
    stage = CauldronStageData({"A", "B", "C"});
    for (const std::string& id : ids) stage.Place(id);
    // Changes the solution to suit the guess, so that even A, B, C, which would have been right,
    // keeps just its first item.
    stage.MakeFirstRight();
    EXPECT_EQ(stage.EvaluateLastRow(), EvaluationResult::IncorrectAttempt);
    EXPECT_EQ(stage.rows.back().items, (Ids{ids[0], "", ""}));
  }
}

}  // namespace
}  // namespace Game
