/*
 * Plays weeks of the leaderboard against a clock that the tests set. Join unlocks and starts the
 * event, won levels reach the manager as signals, and bots gain points when their scores are
 * updated. The tests look at the end of the week, at the player's rank, and at what is left of the
 * week when the clock jumps forward or back. State and EndDate are static save data, which the
 * tests also read and write directly.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"

namespace Game {
namespace {

using Engine::Clock;
using Engine::DateTime;
using Save = WeeklyLeaderboardSaveData;
using Week = WeeklyLeaderboardState;

DateTime March(int day, int hour, int minute = 0) {
  return DateTime(2026, 3, day, hour, minute, 0, DateTime::Kind::Utc);
}

struct WeeklyLeaderboard : testing::Test {
  RunningGame game;
  // It is initialized from game, so it must stay declared after it.
  WeeklyLeaderboardManager& manager = *game.Begin<WeeklyLeaderboardManager>("weekly_leaderboard");

  // Clock and level come first, because the steps after them need both. StartEvent is last: it
  // wants a manager that is initialized and whose unlocking has been shown.
  void Join(DateTime when) {
    Clock::Set(when);
    GlobalSaveData::Level.SetAmount(35);
    manager.SetConfigInitializations();
    manager.OnRemoteConfigLoaded();
    manager.Initialize();
    manager.SetAsUnlockNotified();
    manager.StartEvent();
  }
  static void Finish(bool won, GameBaseType type) {
    LevelResultDataContainer result;
    result.gameBaseType = type;
    result.isSuccess = won;
    Engine::Dispatch<GameplayFinishedCompletely>(result);
  }
  int Rank() const { return manager.TournamentManager().GetPlayerRank(); }
};

// Monday 8:00 itself belongs to the new week: joined at 7:59 it ends a minute later, joined at
// 8:00 it ends on the 9th.
TEST_F(WeeklyLeaderboard, EndsOnTheNextMondayAtEight) {
  const struct {
    DateTime joined, end;
  } cases[] = {{March(2, 7, 59), March(2, 8)},
               {March(2, 8), March(9, 8)},
               {March(8, 23), March(9, 8)},
               {March(4, 1), March(9, 8)}};
  Join(cases[0].joined);
  for (const auto& [joined, end] : cases) {
    // The first case was begun by Join. For each other one the running week must be completed
    // before RestartEvent, so the clock goes a second past its end and the world runs for 1.1
    // seconds to let the manager notice.
    if (manager.State() == Week::OnGoing && joined != cases[0].joined) {
      Clock::Set(Save::EndDate.AddSeconds(1));
      game.world.Run(1.1f);
      ASSERT_EQ(manager.State(), Week::Completed);
      Clock::Set(joined);
      manager.RestartEvent();
    }
    EXPECT_EQ(Save::EndDate, end) << joined.ToIso();
  }
}

TEST_F(WeeklyLeaderboard, CountsWonLevelsOfTheStoryAndTheLeague) {
  Join(March(2, 12));
  const int before = Rank();
  EXPECT_GT(before, 3);
  Finish(false, GameBaseType::StoryBased);
  Finish(true, GameBaseType::DailyChallenge);
  EXPECT_EQ(GlobalSaveData::WeeklyLeaderboardItem.Amount(), 0);
  // Story and league take turns, 20 wins each, and all 40 count. That is enough to overtake
  // everyone.
  for (int i = 0; i < 40; ++i) Finish(true, i % 2 ? GameBaseType::StoryBased : GameBaseType::SeatLeague);
  EXPECT_EQ(GlobalSaveData::WeeklyLeaderboardItem.Amount(), 40);
  EXPECT_EQ(Rank(), 1);
  // The others go on while nobody looks, and stop with the week.
  Clock::Set(March(8, 12));
  manager.TournamentManager().UpdateBotScores();
  const int highest = manager.TournamentManager().GetAttendants()[1]->Score();
  EXPECT_GT(highest, 5);
  // Months after the end the bots must have stopped with their week, or the highest score would be
  // far above 200. A win after the end gives no item either.
  Clock::Set(DateTime(2027, 1, 1, 0, 0, 0, DateTime::Kind::Utc));
  game.world.Run(1.1f);
  ASSERT_EQ(manager.State(), Week::Completed);
  EXPECT_LT(manager.TournamentManager().GetHighestScore(), 200);
  Finish(true, GameBaseType::StoryBased);
  EXPECT_EQ(GlobalSaveData::WeeklyLeaderboardItem.Amount(), 40);
}

TEST_F(WeeklyLeaderboard, BeginsAgainAfterAnEarlierVersionHadItSwitchedOff) {
  Join(March(2, 12));
  // Puts the state into the save as if it had been switched off. Initialize alone has to bring the
  // event back, without another Join.
  Save::State = Week::NotAvailable;
  manager.Initialize();
  EXPECT_EQ(manager.State(), Week::OnGoing);
}

TEST_F(WeeklyLeaderboard, HasNoTwoOfTheSameName) {
  Join(March(2, 12));
  const auto& attendants = manager.TournamentManager().GetAttendants();
  std::set<std::string> names;
  for (const auto& attendant : attendants) names.insert(attendant->VisualData().name);
  EXPECT_EQ(names.size(), attendants.size());
}

TEST_F(WeeklyLeaderboard, GoesOnForWhoSetsTheClockOnAJourney) {
  Join(March(9, 9));
  // Eight hours back lies before Monday 8:00 and so before this week began. The end must
  // nevertheless stay on the 16th and not move to the 9th.
  Clock::Set(March(9, 1));
  Engine::Dispatch<UserBackToThePast>();
  EXPECT_EQ(Save::EndDate, March(16, 8));
}

TEST_F(WeeklyLeaderboard, OutlivesAClockThatWasYearsAhead) {
  Join(DateTime(2031, 5, 1, 12, 0, 0, DateTime::Kind::Utc));
  // Here the clock goes back by years, so the old end is useless and is drawn in to the next
  // Monday. The bots must go on too: three days later one of them has more than 3 points.
  Clock::Set(March(3, 12));
  Engine::Dispatch<UserBackToThePast>();
  EXPECT_EQ(Save::EndDate, March(9, 8));
  Clock::Set(March(6, 12));
  manager.TournamentManager().UpdateBotScores();
  EXPECT_GT(manager.TournamentManager().GetHighestScore(), 3);
}

}  // namespace
}  // namespace Game
