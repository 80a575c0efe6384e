/*
 * Checks the order, size and scrolling of the clue rows while characters are placed. The fixture
 * seats characters per clue, reports placements to the list and reads the rows back as a string.
 * Answering marks a row at once, but the row moves later, so tests compare the string before and
 * after running the world.
 */
#include "level/gameplay/question_list_view.h"

#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/canvas/toggle.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "level/core/input_release_status.h"
#include "level/gameplay/clickable_question_text.h"

namespace UI {
namespace {

using namespace Engine;

struct QuestionListTest : testing::Test {
  /// One clue for each list of characters that it seats.
  void Show(const std::vector<std::vector<int>>& clues) {
    std::vector<Game::LevelQuestionData> questions;
    // The size is taken before the new clue is added, so the clues are numbered 0, 1, 2 and so on.
    for (const auto& seated : clues) questions.push_back({static_cast<int>(questions.size()), {}, seated});
    list.Initialize("test", questions, {}, false, {});
    list.ShowList();
  }
  /// Their numbers from the top, with a dot behind the answered ones.
  std::string Seen() const {
    std::string seen;
    // The order of the children is the order on the screen, which is why a moved row shows up in
    // the string.
    for (const auto& row : list.Self().Find("Questions")->Children()) {
      if (!row->IsActive()) continue;
      seen += std::to_string(row->Get<QuestionListItem>()->QuestionData().questionIndex);
      if (row->GetInChildren<Toggle>()->IsOn()) seen += '.';
    }
    return seen;
  }
  void Place(int character) { list.OnItemPlaced(character, Game::InputReleaseStatus::Correct); }

  // Members are initialised in the order of their declaration, so the world has to stand before
  // the list that is built in it.
  World world;
  QuestionListView& list =
      *Template::Load("gameplay/question_list").Build<QuestionListView>(&ScreenCanvas::Get().Self());
};

TEST_F(QuestionListTest, MovesAnsweredCluesBelowTheOpenOnes) {
  Show({{1}, {2, 3}, {4}, {2}});
  list.OnItemPlaced(1, Game::InputReleaseStatus::Wrong);
  // Answers clue 3 but not clue 1, which still waits for character 3. The wrong placement before
  // it has answered nothing.
  Place(2);
  EXPECT_EQ(Seen(), "0123.");
  Place(1);
  EXPECT_EQ(Seen(), "0.123.");
  // Once it has moved, clue 0 stands below the open 1 and 2 but above 3, which was answered
  // earlier.
  world.Run(2);
  EXPECT_EQ(Seen(), "120.3.");
  // Two by one character.
  Show({{1}, {2}, {1}, {3}});
  Place(1);
  world.Run(2);
  EXPECT_EQ(Seen(), "130.2.");
}

TEST_F(QuestionListTest, WhatMovesFitsAWindowThatChangedMeanwhile) {
  Show({{1}, {2}});
  const auto& rows = list.Self().Find("Questions")->Children();
  Place(1);
  world.Run(1);
  // Makes sure that the move is still under way. With equal heights here, the last check would
  // prove nothing.
  ASSERT_NE(rows[0]->Size().y, rows[1]->Size().y);
  list.SetLook({LevelLayout::LeastLetters, 0.25f});
  world.Run(2);
  EXPECT_EQ(rows[0]->Size().y, rows[1]->Size().y);
}

TEST_F(QuestionListTest, TakesUpAnInterruptedLevelAtOnce) {
  Show({{1}, {2}, {3}});
  // Answers the clue without an animation: the row is in its final place before the world has run
  // at all, and showing the list again keeps it there.
  list.FindQuestionRelatedId(1, false);
  EXPECT_EQ(Seen(), "120.");
  list.ShowList();
  EXPECT_EQ(Seen(), "120.");
  list.HideList();
  Show({{1}});
  EXPECT_EQ(Seen(), "0");
}

TEST_F(QuestionListTest, ScrollsOnlyWhatIsLongerThanItsPlace) {
  Show({{1}, {2}});
  world.Run(0.1f);
  auto& scroll = *list.Self().Get<QuestionListScrollRect>();
  EXPECT_FALSE(scroll.vertical);
  // All forty clues seat the same character, so the single Place(1) below answers them together
  // and the list fits its place again.
  Show(std::vector<std::vector<int>>(40, {1}));
  world.Run(0.1f);
  EXPECT_TRUE(scroll.vertical);
  const Object& more = *list.Self().Find("MoreBelow");
  EXPECT_TRUE(more.IsActive());
  scroll.SetNormalizedPosition(Axis::Y, 0);
  world.Run(0.1f);
  EXPECT_FALSE(more.IsActive());
  Place(1);
  world.Run(0.1f);
  EXPECT_FALSE(scroll.vertical);
}

}  // namespace
}  // namespace UI
