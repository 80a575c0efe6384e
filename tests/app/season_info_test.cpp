/*
 * Checks when a yearly season runs, which year it belongs to and when it ends, also across New
 * Year.
 */
#include "app/season_info.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

using Engine::DateTime;

DateTime Utc(int year, int month, int day, int hour, int minute = 0) {
  return {year, month, day, hour, minute, 0, DateTime::Kind::Utc};
}

// A season runs from 8:00 on its first day until 8:00 on the day after its last. Winter, 15
// December to 10 January, thus ends on 11 January, and its year is that of its end: 2027 already
// in December 2026.
TEST(SeasonInfo, RunsFromMorningToMorning) {
  const SeasonInfo winter{{12, 15}, {1, 10}, SeasonType::Christmas},
      autumn{{10, 17}, {10, 31}, SeasonType::Halloween};
  struct Case {
    const SeasonInfo& season;
    DateTime time;
    bool runs;
    int year = 0;
  };
  for (const Case& c : {Case{winter, Utc(2026, 12, 15, 7, 59), false},
                        {winter, Utc(2026, 12, 15, 8), true, 2027},
                        {winter, Utc(2026, 12, 31, 10), true, 2027},
                        {winter, Utc(2027, 1, 11, 7, 59), true, 2027},
                        {winter, Utc(2027, 1, 11, 8), false},
                        {winter, Utc(2027, 6, 1, 8), false},
                        {autumn, Utc(2026, 10, 31, 23), true, 2026},
                        {autumn, Utc(2026, 11, 1, 8), false}}) {
    EXPECT_EQ(c.season.IsDateInRange(c.time), c.runs) << c.time.ToIso();
    // The year is asked for only while the season runs; other cases leave it at 0.
    EXPECT_TRUE(!c.runs || c.season.YearOf(c.time) == c.year) << c.time.ToIso();
  }
}

TEST(SeasonInfo, EndsOnADayThatTheYearHas) {
  const SeasonInfo winter{{12, 15}, {1, 10}}, summer{{6, 1}, {6, 31}};
  EXPECT_EQ(winter.EndDateIfInRange(Utc(2026, 12, 31, 10)), Utc(2027, 1, 11, 7, 59).AddSeconds(59));
  EXPECT_EQ(winter.EndDateIfInRange(Utc(2027, 1, 2, 10)), Utc(2027, 1, 11, 7, 59).AddSeconds(59));
  EXPECT_EQ(winter.EndDateIfInRange(Utc(2027, 2, 2, 10)), DateTime::Min);
  // 31 June is taken as 30 June, so the end is 1 July, 7:59:59.
  EXPECT_EQ(summer.EndDateIfInRange(Utc(2027, 6, 2, 10)), Utc(2027, 7, 1, 7, 59).AddSeconds(59));
}

}  // namespace
}  // namespace Game
