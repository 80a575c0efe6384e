/*
 * Lets simulated tournament players earn points over given stretches of time and checks the sums.
 * A controller works on the save data of one bot and brings its score from lastUpdateDate up to
 * the moment it is given. So the tests can compare a bot that is updated hourly with one that is
 * updated once, and the same past day under different random seeds.
 */
#include "events/tournament/tournament_bots.h"

#include <gtest/gtest.h>

#include "engine/core/random.h"

namespace Game {
namespace {

using Engine::DateTime;

const std::vector<int> EveryHour(24, 1);
const IBotMultiplierRandomizer Plain;

DateTime March(int day, int hour = 0) { return DateTime(2026, 3, day, hour, 0, 0, DateTime::Kind::Utc); }

TournamentBotSessionData SixPointsADay() {
  TournamentBotSessionData day;
  day.startTime = Engine::TimeSpan::Hours(8);
  day.endTime = Engine::TimeSpan::Hours(20);
  day.sessionDuration = 30;
  day.sessionPerDay = 3;
  // Lowest and highest are the same, so chance has no say in the sum of a day: three whole days
  // make 18.
  day.totalEarnings = {6, 6};
  return day;
}

TEST(TournamentBots, ScoreOverTheClockWhoeverLooks) {
  const TournamentBotSessionData day = SixPointsADay();
  TournamentBotSaveData watched, missed;
  watched.lastUpdateDate = missed.lastUpdateDate = March(2);
  TournamentBotScoreController often(watched, day, EveryHour, Plain), once(missed, day, EveryHour, Plain);
  // Hours 1 to 72 are split into day and hour: 25 becomes the 3rd at 1:00.
  for (int hour = 1; hour <= 3 * 24; ++hour) {
    const float before = watched.score;
    often.CalculateScoreSinceLastUpdate(March(2 + hour / 24, hour % 24));
    EXPECT_GE(watched.score, before);
  }
  once.CalculateScoreSinceLastUpdate(March(5));
  EXPECT_NEAR(missed.score, 18, 0.01f);
  // Sessions of a day that was left in the middle are drawn anew.
  EXPECT_NEAR(watched.score, 18, 6);

  // A clock that went back changes nothing, and neither does looking again.
  const float score = missed.score;
  once.CalculateScoreSinceLastUpdate(March(3));
  EXPECT_EQ(missed.lastUpdateDate, March(5));
  once.CalculateScoreSinceLastUpdate(March(5));
  EXPECT_EQ(missed.score, score);
}

TEST(TournamentBots, PlayAPastDayTheSameWayAndLeaveOtherDrawsAlone) {
  const TournamentBotSessionData day = SixPointsADay();
  const auto scoreAtNoonOfAPastDay = [&](int seed) {
    TournamentBotSaveData bot;
    bot.id = 7;
    bot.lastUpdateDate = March(2, 13);
    TournamentBotScoreController controller(bot, day, EveryHour, Plain);
    // Different seeds for the shared generator must not matter: the same bot on the same past day
    // has to get the same score.
    Engine::Random::Shared().Seed(seed);
    controller.CalculateScoreSinceLastUpdate(March(3));
    return bot.score;
  };
  EXPECT_EQ(scoreAtNoonOfAPastDay(1), scoreAtNoonOfAPastDay(2));
}

}  // namespace
}  // namespace Game
