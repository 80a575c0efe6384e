/*
 * Builds the real panel and compares where its day cells lie.
 */
#include "features/daily_challenge/daily_challenge_calender.h"

#include <gtest/gtest.h>

#include "app/running_game.h"
#include "engine/canvas/canvas.h"

namespace UI {
namespace {

TEST(DailyChallengeCalender, PutsEachDayBelowItsWeekday) {
  Game::RunningGame game;  // the 1st of March 2026 is a Sunday
  Engine::Object& panel =
      Engine::Template::Load("screens/daily_challenge_panel").Build(&Engine::ScreenCanvas::Get().Self());
  panel.Find("Content")->SetActive(true);
  panel.GetInChildren<DailyChallengeCalender>()->ResetCalender();
  const auto place = [&](std::string_view day) { return panel.Find(day)->Position(); };
  // The week begins on Monday: Sunday the 1st stands in the last column, right of Saturday the
  // 7th, and a row above Monday the 2nd.
  EXPECT_GT(place("Day1").x, place("Day7").x);
  EXPECT_GT(place("Day1").y, place("Day2").y);
}

}  // namespace
}  // namespace UI
