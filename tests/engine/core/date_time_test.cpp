/*
 * Checks calendar arithmetic, the ends of the range, time zones, reading and writing of dates, and
 * the clock that can be set by hand. Expected values are either written out or counted by a plain
 * calendar inside the test, so that DateTime is never compared only with itself. Zone and clock
 * are shared by the whole program, which is why the fixture sets the one before each test and
 * gives back the other after it.
 */
#include "engine/core/date_time.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"

namespace Engine {
namespace {

using Kind = DateTime::Kind;

// A test may leave another zone behind, as the summer time test does with New York, so each one
// begins by choosing Berlin again.
struct DateTimeTest : testing::Test {
  DateTimeTest() { EXPECT_TRUE(Clock::SetZone("Europe/Berlin")); }
  ~DateTimeTest() override { Clock::UseDeviceTime(); }
};

TEST_F(DateTimeTest, CountsTheCalendar) {
  EXPECT_EQ(DateTime(1, 1, 1), DateTime::Min);
  // A tick is a ten-millionth of a second, counted from the first day of year 1: 719,162 days of
  // 86,400 seconds, times 10,000,000.
  EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621355968000000000);
  // Max is the last tick before year 10000, 9,999,999 ticks after its last full second.
  EXPECT_EQ(DateTime(9999, 12, 31, 23, 59, 59).Ticks() + 9999999, DateTime::Max.Ticks());
  // Unset is an ordinary moment that serves as a mark. A default DateTime counts as not set
  // either.
  EXPECT_EQ(DateTime::Unset, DateTime(1992, 3, 9, 1));
  EXPECT_FALSE(DateTime::Unset.IsSet() || DateTime().IsSet());

  // Every day of 400 years and more, one after the other.
  int year = 1899, month = 12, day = 31, weekday = 0;
  // Here at moves on by AddDays while the other variables are counted by hand. The walk starts on
  // a Sunday, weekday 0, and passes 2000, a leap year, as well as 1900, 2100, 2200 and 2300, which
  // are none.
  for (DateTime at(year, month, day, 13); year < 2301; at = at.AddDays(1)) {
    ASSERT_EQ((std::tuple{at.Year(), at.Month(), at.Day(), at.DayOfWeek()}),
              (std::tuple{year, month, day, weekday}));
    ASSERT_EQ(DateTime(year, month, day, 13), at);
    weekday = (weekday + 1) % 7;
    const bool leap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
    // Adding month / 8 turns the alternation round from August on: July gives 30 + 7 % 2 = 31,
    // August 30 + 9 % 2 = 31, September 30 + 10 % 2 = 30.
    const int length = month == 2 ? 28 + leap : 30 + (month + month / 8) % 2;
    if (++day > length) day = 1, ++month;
    if (month > 12) month = 1, ++year;
  }

  // AddMonths stops at the last day of a shorter month and keeps the hour, whereas the constructor
  // below lets 32 December run over into January.
  EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
  EXPECT_EQ(DateTime(2024, 1, 31, 5).AddMonths(-11), DateTime(2023, 2, 28, 5));
  EXPECT_EQ(DateTime(2023, 12, 32), DateTime(2024, 1, 1));
  EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
  EXPECT_EQ((DateTime(2026, 3, 2, 9, 30) - DateTime(2026, 3, 1)).TotalHours(), 33.5);
}

TEST_F(DateTimeTest, StopsAtTheEnds) {
  EXPECT_EQ(DateTime::Min.AddDays(-7), DateTime::Min);
  // So many days fit into no 64-bit count of ticks, and the sum must stop at Max instead of
  // wrapping round.
  EXPECT_EQ(DateTime::Max + TimeSpan::Days(1e30), DateTime::Max);
  EXPECT_EQ(DateTime::Max.AddMonths(1), DateTime::Max);
  EXPECT_EQ(DateTime::FromUnixSeconds(std::numeric_limits<std::int64_t>::max()).Year(), 9999);
  // The marks must not be shifted by a zone: an hour more or less would make Unset a real date and
  // push Min or Max over the edge.
  for (const DateTime mark : {DateTime::Min, DateTime::Max, DateTime::Unset}) {
    EXPECT_EQ(mark.WithKind(Kind::Utc).ToLocal(), mark);
    EXPECT_EQ(mark.WithKind(Kind::Local).ToUtc(), mark);
  }
}

TEST_F(DateTimeTest, KnowsSummerTimeOfTheMomentAskedFor) {
  // In 2026 Berlin's clocks jump from 02:00 to 03:00 on 29 March. On 25 October 02:30 comes twice,
  // and 01:30 UTC is the second time, with winter's offset; the way back has to find that same
  // one.
  const struct {
    const char *utc, *local;
  } both[] = {
      {"2026-01-15T11:00:00Z", "2026-01-15T12:00:00+01:00"}, {"2026-07-15T10:00:00Z", "2026-07-15T12:00:00+02:00"},
      {"2026-03-29T00:59:00Z", "2026-03-29T01:59:00+01:00"}, {"2026-03-29T01:00:00Z", "2026-03-29T03:00:00+02:00"},
      {"2026-10-25T01:30:00Z", "2026-10-25T02:30:00+01:00"}, {"2050-07-15T10:00:00Z", "2050-07-15T12:00:00+02:00"},
  };
  for (const auto& [utc, local] : both) {
    const DateTime moment = DateTime::FromIso(utc).value();
    EXPECT_EQ(moment.ToLocal().ToIso(), local);
    EXPECT_EQ(moment.ToLocal().ToUtc().ToIso(), utc);
  }
  // This time of day is skipped by the change to summer time. It is taken with winter's offset of
  // one hour, which gives 01:30 UTC.
  const DateTime leftOut(2026, 3, 29, 2, 30, 0, Kind::Local);
  EXPECT_EQ(leftOut.ToUtc().ToIso(), "2026-03-29T01:30:00Z");
  EXPECT_EQ(DateTime::FromIso(leftOut.ToIso()), leftOut);

  EXPECT_TRUE(Clock::SetZone("America/New_York"));
  // A text with an offset becomes local time in the current zone: 12:00 at +01:00 is 11:00 UTC and
  // thus 06:00 in New York.
  EXPECT_EQ(DateTime::FromIso("2026-01-15T12:00:00+01:00")->ToIso(), "2026-01-15T06:00:00-05:00");
  EXPECT_FALSE(Clock::SetZone("Europe/Atlantis"));
  EXPECT_FALSE(Clock::SetZone("../../../etc/passwd"));
}

TEST_F(DateTimeTest, ReadsBackWhatItWrites) {
  const DateTime exact(638000000001234567, Kind::Utc);
  // Each kind is tried with a fraction of a second, with the fraction cut off by dividing and
  // multiplying, and at the very end of the range.
  for (const Kind kind : {Kind::Unspecified, Kind::Utc, Kind::Local})
    for (const std::int64_t ticks :
         {exact.Ticks(), exact.Ticks() / 10'000'000 * 10'000'000, DateTime::Max.Ticks()}) {
      const auto read = DateTime::FromIso(DateTime(ticks, kind).ToIso());
      ASSERT_TRUE(read);
      EXPECT_EQ(read->Ticks(), ticks);
      EXPECT_EQ(read->GetKind(), kind);
    }
  // The month is missing, February has no such day, hour 24 does not exist, a letter is left over,
  // and the offset has one digit.
  for (const char* wrong :
       {"", "2026", "2026-02-30", "2026-02-03T24:00", "2026-02-03T10:00Zz", "2026-02-03T10:00+1"})
    EXPECT_FALSE(DateTime::FromIso(wrong)) << wrong;

  const DateTime evening(2026, 3, 2, 21, 5, 7);
  EXPECT_EQ(evening.Format("dddd d MMM yy, hh:mm tt (H.m.s) MMMM"), "Monday 2 Mar 26, 09:05 PM (21.5.7) March");
  // A null iso means that the text must be refused. Without tt, hh takes 08 as morning but not 13;
  // with it, 12:30 AM is half past midnight. dd insists on two digits, and a space left at the end
  // is an error too.
  const struct {
    const char *text, *pattern, *iso;
  } rows[] = {
      {"18/11/2024 08:00", "dd/MM/yyyy hh:mm", "2024-11-18T08:00:00"},
      {"18/11/2024 12:30 AM", "dd/MM/yyyy hh:mm tt", "2024-11-18T00:30:00"},
      {"030220262130", "MMddyyyyHHmm", "2026-03-02T21:30:00"},
      {"2 March 2026", "d MMMM yyyy", "2026-03-02T00:00:00"},
      {"18/11/2024 13:00", "dd/MM/yyyy hh:mm", nullptr},
      {"8/11/2024", "dd/MM/yyyy", nullptr},
      {"18/13/2024", "dd/MM/yyyy", nullptr},
      {"18/11/2024 ", "dd/MM/yyyy", nullptr},
  };
  for (const auto& [text, pattern, iso] : rows) {
    const auto read = DateTime::Parse(text, pattern);
    EXPECT_EQ(read ? read->ToIso() : "none", iso ? iso : "none") << text;
  }
}

TEST_F(DateTimeTest, ClockCanBeSetAndMoved) {
  // A time without a kind is taken as UTC: 08:30 plus 90 seconds is 08:31:30, an hour later in
  // Berlin's winter.
  Clock::Set(DateTime(2026, 3, 2, 8, 30));
  Clock::Advance(90);
  EXPECT_EQ(Clock::Now().ToIso(), "2026-03-02T09:31:30+01:00");
  EXPECT_TRUE(Clock::IsSet());
  Clock::UseDeviceTime();
  EXPECT_GT(Clock::UtcNow(), DateTime(2024, 1, 1));
  EXPECT_LT(Clock::UtcNow() - Clock::UtcNow(), TimeSpan::Seconds(1));
}

}  // namespace
}  // namespace Engine
