/*
 * Works out the UTC ends of weekly, monthly and repeating events from the current time, and the
 * player's next local midnight.
 */
#include "events/framework/event_times.h"

#include "app/time_manager.h"

namespace Game {

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

constexpr int DaysOfWeek = 7;

DateTime ResetOn(DateTime day) { return day.Date() + TimeSpan::Hours(TimeManagerHelper::LiveOpsEventResetHour); }

}  // namespace

DateTime EventTimes::NextWeekday(int dayOfWeek) { return NextWeekday(dayOfWeek, TimeManager::GetUtcTime()); }

DateTime EventTimes::NextWeekday(int dayOfWeek, DateTime after) {
  // Adding a week before the remainder keeps it from going negative: from Wednesday (3) to Monday
  // (1) it is (1 - 3 + 7) % 7 = 5 days.
  const DateTime next = ResetOn(after.AddDays((dayOfWeek - after.DayOfWeek() + DaysOfWeek) % DaysOfWeek));
  // On the weekday itself, at the reset hour or later, the result moves on by a week.
  return next > after ? next : next.AddDays(DaysOfWeek);
}

DateTime EventTimes::EndOfMonth() {
  const DateTime now = TimeManager::GetUtcTime();
  // Still ahead only on the 1st before the reset hour; otherwise the next month's is taken.
  const DateTime first = ResetOn(now.AddDays(1 - now.Day()));
  return first > now ? first : first.AddMonths(1);
}

DateTime EventTimes::EndOfPeriod(DateTime start, int days) {
  const DateTime now = TimeManager::GetUtcTime();
  // At least one day, which also keeps the remainder below from dividing by zero.
  const TimeSpan period = TimeSpan::Days(days < 1 ? 1 : days);
  if (now < start) return start;
  // With periods of 3 days and 7 days gone, 7 % 3 = 1 day is used up, so the end is 2 days away.
  // Exactly on a boundary a whole new period lies ahead.
  return now + period - TimeSpan{(now - start).ticks % period.ticks};
}

DateTime EventTimes::NextMidnight() { return TimeManagerHelper::GetMidnight(TimeManager::GetSystemTime()); }

}  // namespace Game
