/*
 * Reads the device's clocks, does calendar arithmetic on them, and about once a second compares
 * them with the previous look to announce a new day or a clock set back. OnCreate takes both days
 * from the present but the last seen moment from the saved pause time. So a clock set back while
 * the game was closed shows at the first comparison, whereas a day that changed meanwhile is not
 * announced.
 */
#include "app/time_manager.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "sdk/core/time_helper.h"

namespace Game {

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;

COMPONENT(TimeManagerHelper)

DateTime TimeManager::GetSystemTime() { return Engine::Clock::Now(); }
DateTime TimeManager::GetUtcTime() { return Engine::Clock::UtcNow(); }
std::int64_t TimeManager::GetUtcNowUnixSeconds() { return SDK::TimeHelper::GetUtcNowUnixSeconds(); }
std::int64_t TimeManager::FirstOpenUtcTimeUnixSeconds() { return SDK::TimeHelper::FirstOpenUtcTimeUnixSeconds(); }

bool TimeManager::LimitFromNow(DateTime& saved, TimeSpan longest) {
  const DateTime now = saved.GetKind() == DateTime::Kind::Utc ? GetUtcTime() : GetSystemTime();
  const DateTime latest = now + longest;
  if (saved <= latest) return false;
  saved = latest;
  return true;
}

DateTime TimeManagerHelper::LiveOpsDay(DateTime utc) {
  // With the reset at 8, 07:59 UTC on the 5th still belongs to the 4th, and 08:00 begins the 5th.
  return (utc - TimeSpan::Hours(LiveOpsEventResetHour)).Date();
}

DateTime TimeManagerHelper::GetMidnight(DateTime time) { return time.Date().AddDays(1); }

int TimeManagerHelper::CurrentDayIndex() {
  const DateTime first = DateTime::FromUnixSeconds(TimeManager::FirstOpenUtcTimeUnixSeconds()).ToLocal();
  // Dates are subtracted, not times: after a first start at 23:50, day 2 begins ten minutes later.
  // A clock before the first start stays at day 1.
  return std::max(0, (TimeManager::GetSystemTime().Date() - first.Date()).WholeDays()) + 1;
}

int TimeManagerHelper::DaysInMonth(int month) {
  const DateTime now = TimeManager::GetSystemTime();
  return DateTime::DaysInMonth(now.Year(), month == 0 ? now.Month() : month);
}

int TimeManagerHelper::WeekOfYear(DateTime date) {
  // The week belongs to the year of its Thursday.
  const int sinceMonday = (date.DayOfWeek() + 6) % 7;
  // For Friday 1 January the Thursday is 31 December, day 365, so (365 - 1) / 7 + 1 gives week 53.
  return (date.AddDays(3 - sinceMonday).DayOfYear() - 1) / 7 + 1;
}

std::string TimeManagerHelper::GetCurrentMonthAsString(int month) {
  return Engine::Localise("DateFormat/Month" + std::to_string(month));
}

std::string TimeManagerHelper::GetCurrentAbbreviationOfMonthAsString(int month) {
  return Engine::Localise("DateFormat/Abbr/Month" + std::to_string(month));
}

namespace {

void MendItems() {
  for (const auto type : {ConsumableItemType::Health, ConsumableItemType::AutoSeatBooster,
                          ConsumableItemType::BonusLifeBooster, ConsumableItemType::MultiplierBooster})
    GetInfiniteConsumableItem(type)->MendTimer();
}

}  // namespace

void TimeManagerHelper::OnCreate() {
  MendItems();
  localDay = TimeManager::GetSystemTime().Date();
  liveOpsDay = LiveOpsDay(TimeManager::GetUtcTime());
  lastSeen = GlobalSaveData::GamePausedTime;
}

void TimeManagerHelper::OnUpdate() {
  if (Engine::Time::UnscaledNow() < nextLook) return;
  nextLook = Engine::Time::UnscaledNow() + 1;
  CompareClocks();
}

void TimeManagerHelper::CompareClocks() {
  // Devices correct their clocks by some seconds.
  constexpr TimeSpan Correction = TimeSpan::Minutes(1);
  const DateTime now = TimeManager::GetUtcTime();
  // The exchange stores the new time on each look, so one step back is told once. From 12:00 to
  // 11:58 counts, to 11:59:30 doesn't.
  const bool setBack = now + Correction < std::exchange(lastSeen, now);
  const DateTime previousDay = std::exchange(localDay, TimeManager::GetSystemTime().Date());
  const DateTime previousLiveOpsDay = std::exchange(liveOpsDay, LiveOpsDay(now));
  if (setBack) {
    MendItems();
    Dispatch<UserBackToThePast>();
  }
  // A day that moves backwards is stored without a signal, so reaching the later day again
  // announces it again.
  if (localDay > previousDay) Dispatch<Midnight>();
  if (liveOpsDay > previousLiveOpsDay) Dispatch<LiveOpsReset>();
}

}  // namespace Game
