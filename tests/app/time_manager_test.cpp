/*
 * Moves the game clock by hand and checks which day signals follow, then how saved times are
 * limited, weeks are numbered and spans are written. The signal cases go through HeardAfter, which
 * builds a new game for each case, lets it see a starting time and only then begins to listen, so
 * the returned text holds just what the later times caused. Zone and time belong to the static
 * Clock, so the tests that depend on them set both before they look at anything.
 */
#include "app/time_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/localization_helper.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/data/asset_folder.h"

namespace Game {
namespace {

using Engine::Clock;
using Engine::DateTime;

// Keeps signals in the order heard, with a space after each word, so one comparison checks kind,
// order and count.
struct Days : Engine::Owner {
  std::string heard;
  Days() {
    Listen<Midnight>([this] { heard += "midnight "; });
    Listen<LiveOpsReset>([this] { heard += "reset "; });
    Listen<UserBackToThePast>([this] { heard += "back "; });
  }
};

std::string HeardAfter(std::string_view zone, const char* from, const std::vector<const char*>& then) {
  RunningGame game;
  Clock::SetZone(zone);
  Clock::Set(*DateTime::FromIso(from));
  // Runs before Days exists, so whatever the starting time itself sets off isn't recorded.
  game.world.Run(1.1f);
  Days days;
  for (const char* time : then) {
    Clock::Set(*DateTime::FromIso(time));
    game.world.Run(1.1f);
  }
  return days.heard;
}

TEST(TimeManager, DaysChangeOnceForEverybody) {
  // The first time crosses midnight, the second lies in the same day and must add nothing.
  EXPECT_EQ(HeardAfter("UTC", "2026-03-02T23:59:00Z", {"2026-03-03T00:00:01Z", "2026-03-03T00:05:00Z"}),
            "midnight ");
  // The reset is due at 08:00 UTC, the full hour included. An hour later it must not come again.
  EXPECT_EQ(HeardAfter("UTC", "2026-03-03T07:59:00Z", {"2026-03-03T08:00:00Z", "2026-03-03T09:00:00Z"}), "reset ");
  // The local day, not that of UTC
  EXPECT_EQ(HeardAfter("Asia/Tokyo", "2026-03-02T14:59:00Z", {"2026-03-02T15:00:01Z"}), "midnight ");
  // The phone slept for three days
  EXPECT_EQ(HeardAfter("UTC", "2026-03-02T12:00:00Z", {"2026-03-05T12:00:00Z"}), "midnight reset ");
  // Back, and the day that is seen once more counts again
  EXPECT_EQ(HeardAfter("UTC", "2026-03-03T12:00:00Z", {"2026-03-02T12:00:00Z", "2026-03-03T12:00:00Z"}),
            "back midnight reset ");
  // Ten seconds back within one day count neither as "back" nor as a new day.
  EXPECT_EQ(HeardAfter("UTC", "2026-03-03T12:00:10Z", {"2026-03-03T12:00:00Z"}), "");
}

TEST(TimeManager, NothingSavedEndsLaterThanItCan) {
  RunningGame game;
  Clock::SetZone("Asia/Tokyo");
  Clock::Set(*DateTime::FromIso("2026-03-02T12:00:00Z"));
  // LimitFromNow changes its argument in place, here the lambda's own copy. What it returns has to
  // agree with whether the time really changed, and that is checked for each case.
  const auto limited = [](DateTime saved, Engine::TimeSpan longest = {}) {
    const DateTime before = saved;
    const bool changed = TimeManager::LimitFromNow(saved, longest);
    EXPECT_EQ(changed, saved != before);
    return saved.ToIso();
  };
  const auto hour = Engine::TimeSpan::Hours(1);
  // A year too late: cut to now plus the longest span, 12:00 + 1 h = 13:00 UTC.
  EXPECT_EQ(limited(DateTime(2027, 3, 2, 13, 0, 0, DateTime::Kind::Utc), hour), "2026-03-02T13:00:00Z");
  // The same limit in local time. 13:00 UTC is 22:00 in Tokyo, and the time stays a local one.
  EXPECT_EQ(limited(DateTime(2027, 3, 2, 13, 0, 0, DateTime::Kind::Local), hour), "2026-03-02T22:00:00+09:00");
  EXPECT_EQ(limited(DateTime(2026, 3, 2, 12, 30, 0, DateTime::Kind::Utc), hour), "2026-03-02T12:30:00Z");
  // Without a span the limit is now itself, so 12:30 becomes 12:00.
  EXPECT_EQ(limited(DateTime(2026, 3, 2, 12, 30, 0, DateTime::Kind::Utc)), "2026-03-02T12:00:00Z");
  EXPECT_EQ(limited(DateTime::Unset, hour), DateTime::Unset.ToIso());
}

TEST(TimeManager, WeeksBeginOnMonday) {
  const auto week = [](int y, int m, int d) { return TimeManagerHelper::WeekOfYear(DateTime(y, m, d)); };
  // 1 January 2026 is a Thursday, so its week began on Monday, 29 December 2025. 3 January 2027 is
  // a Sunday and still belongs to week 53.
  EXPECT_EQ(week(2026, 1, 1), 1);
  EXPECT_EQ(week(2025, 12, 29), 1);
  EXPECT_EQ(week(2027, 1, 3), 53);
  EXPECT_EQ(week(2027, 1, 4), 1);
}

TEST(TimeManager, WritesTimes) {
  const Engine::AssetFolder assets;
  assets.Write("texts/languages.json", R"([{"code": "en", "name": "English"}])");
  assets.Write("texts/en.json", R"({"Common/DayShortSuffix": "d", "Common/HourShortSuffix": "h",
      "Common/MinuteShortSuffix": "m", "Common/SecondShortSuffix": "s", "Common/HourSuffix": "h",
      "Common/DaySuffix": "d", "Common/MinuteSuffix": "m", "Common/SecondSuffix": "s"})");
  Engine::ReloadTexts();
  const auto span = [](double seconds) { return Engine::TimeSpan::Seconds(seconds); };
  // Parts of a second are cut, not rounded up to 05:00.
  EXPECT_EQ(ToTimerText(span(299.9)), "04:59");
  EXPECT_EQ(ToTimerText(span(7390)), "02:03:10");
  // From a day on, days and hours are enough; the last second is dropped.
  EXPECT_EQ(ToTimerText(span(2 * 86400 + 5 * 3600 + 1)), "2d 5h");
  EXPECT_EQ(ToTimerText(span(-5)), "00:00");
  // 3605 s are 1 h, 0 min and 5 s. The empty minutes are left out and don't use up one of the two
  // parts.
  EXPECT_EQ(LocalizationHelper::GetTimeAsString(span(3605), 2), "1h5s");
  EXPECT_EQ(ToDisplayTimeWithDay(span(0), 1), "0s");
  EXPECT_EQ(ToDisplayTimeWithDay(span(90000), 1), "1d");
  EXPECT_EQ(ToDisplayTimeWithMaximumHour(span(5400)), "1.5h");
  // 6000 / 3600 is 1.67, rounded to one decimal.
  EXPECT_EQ(ToDisplayTimeWithMaximumHour(span(6000)), "1.7h");
}

}  // namespace
}  // namespace Game
