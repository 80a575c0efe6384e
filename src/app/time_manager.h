#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

/// What time it is on the device.
class TimeManager {
 public:
  /// Earlier than anything that can happen in the game.
  static Engine::DateTime UnsetDateTime() { return Engine::DateTime::Unset; }
  static Engine::DateTime GetSystemTime();
  static Engine::DateTime GetUtcTime();
  static std::int64_t GetUtcNowUnixSeconds();
  static std::int64_t FirstOpenUtcTimeUnixSeconds();

  /// Mends a time that was saved while the device's clock was ahead: nothing that lasts a week ends in a year. What
  /// lies further away than `longest` from now is brought to there, by the clock that it was read from; a moment
  /// that has passed can't lie ahead at all (`longest` is 0). True when it was changed and wants to be saved.
  ///
  /// Whoever saves a time asks this at its start and at `UserBackToThePast`:
  ///   if (TimeManager::LimitFromNow(Save::endDate, TimeSpan::Days(7))) SaveManager::SaveField(&Save::endDate);
  static bool LimitFromNow(Engine::DateTime& saved, Engine::TimeSpan longest = {});
};

/// The clock of days: tells `Midnight` when the local day changes, `LiveOpsReset` when it is 08:00 UTC, each once
/// also when the game slept over several of them, and `UserBackToThePast` when the device's clock was set back.
class TimeManagerHelper : public Engine::Component {
 public:
  static constexpr int LiveOpsEventResetHour = 8;

  /// The day of a UTC time as live events count it.
  static Engine::DateTime LiveOpsDay(Engine::DateTime utc);
  /// The beginning of the next day.
  static Engine::DateTime GetMidnight(Engine::DateTime time);
  static bool IsInSameDay(Engine::DateTime a, Engine::DateTime b) { return a.Date() == b.Date(); }
  /// 1 on the day of the very first start.
  static int CurrentDayIndex();
  static bool IsFirstDay() { return CurrentDayIndex() == 1; }
  /// Of the current year; 0 means the current month.
  static int DaysInMonth(int month);
  /// Weeks begin on Monday; the first has at least four days.
  static int WeekOfYear(Engine::DateTime date);
  static std::string GetCurrentMonthAsString(int month);
  static std::string GetCurrentAbbreviationOfMonthAsString(int month);

  BOOST_DESCRIBE_CLASS(TimeManagerHelper, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  void CompareClocks();

  Engine::DateTime localDay, liveOpsDay, lastSeen;
  double nextLook = 0;
};

}  // namespace Game
