#pragma once

#include "engine/core/date_time.h"

namespace Game {

/// When events end. All of them end at 08:00 UTC, but for what goes by the player's own day.
struct EventTimes {
  /// The next such weekday (Sunday is 0) at 08:00 UTC, today's when that is still to come.
  static Engine::DateTime NextWeekday(int dayOfWeek);
  /// After that time (UTC) in the place of now.
  static Engine::DateTime NextWeekday(int dayOfWeek, Engine::DateTime after);
  /// The first day of the next month at 08:00 UTC.
  static Engine::DateTime EndOfMonth();
  /// Of the stretch of so many days that runs now, counted from `start`.
  static Engine::DateTime EndOfPeriod(Engine::DateTime start, int days);
  /// Local.
  static Engine::DateTime NextMidnight();
};

}  // namespace Game
