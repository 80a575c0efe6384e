/*
 * Works out whether a season runs at a given time, in which year it ends and when. Days are
 * compared as month times 100 plus day, after the time was turned into a live event day.
 */
#include "app/season_info.h"

#include <algorithm>

#include "app/time_manager.h"
#include "engine/data/register.h"

namespace Game {

RECORD(TinyDate)
RECORD(SeasonInfo)
RECORD(SeasonalEventConfig)
DATA_ASSET(SeasonalEventDefaultSO)
DATA_ASSET(SeasonalEventAssetDataBase)

using Engine::DateTime;

namespace {

int KeyOf(DateTime day) { return TinyDate{day.Month(), day.Day()}.Key(); }

}  // namespace

bool SeasonInfo::IsDateInRange(DateTime utc) const {
  const int day = KeyOf(TimeManagerHelper::LiveOpsDay(utc)), start = startDate.Key(), end = endDate.Key();
  // From 20 December (1220) to 5 January (105), 1231 passes the first test and 103 the second; 110
  // fails both.
  return IsOverNewYear() ? day >= start || day <= end : day >= start && day <= end;
}

int SeasonInfo::YearOf(DateTime utc) const {
  const DateTime day = TimeManagerHelper::LiveOpsDay(utc);
  // In that season 1231 lies behind 105, so the end falls into the next year.
  return day.Year() + (IsOverNewYear() && KeyOf(day) > endDate.Key() ? 1 : 0);
}

DateTime SeasonInfo::EndDateIfInRange(DateTime utc) const {
  if (!IsDateInRange(utc)) return DateTime::Min;
  const int year = YearOf(utc), month = std::clamp(endDate.m, 1, 12);
  // 29 February becomes the 28th in a common year.
  const int day = std::clamp(endDate.d, 1, DateTime::DaysInMonth(year, month));
  const DateTime last(year, month, day, 23, 59, 59, DateTime::Kind::Utc);
  return last + Engine::TimeSpan::Hours(TimeManagerHelper::LiveOpsEventResetHour);
}

const SeasonInfo* SeasonalEventConfig::FindRunning(DateTime utc) const {
  for (const SeasonInfo& season : seasons)
    if (season.IsDateInRange(utc)) return &season;
  return nullptr;
}

}  // namespace Game
