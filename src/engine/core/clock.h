#pragma once

#include <string>
#include <string_view>

#include "engine/core/date_time.h"

namespace Engine {

/// The device's clock, the only way to the time of day. By default it is the computer's; a test sets its own
/// time and zone, and it then runs with the game.
class Clock {
 public:
  static DateTime UtcNow();
  static DateTime Now();
  /// From here on the clock shows this and moves by `Advance` alone.
  static void Set(DateTime utc);
  static void Advance(double seconds);
  static void UseDeviceTime();
  static bool IsSet();
  /// A name like "Europe/Berlin"; false when the system doesn't know it.
  static bool SetZone(std::string_view name);
  /// Seconds that local time is ahead of UTC, at that moment.
  static int OffsetAtUtc(DateTime utc);
  static int OffsetAtLocal(DateTime local);
};

}  // namespace Engine
