/*
 * Works out which race runs at a given moment, when it ends and by how much badges are multiplied.
 * Days and multipliers are kept as text and parsed at each call. A remote list is used if it
 * passes the checks for the whole week, else the shipped one, so that looking up a race can count
 * on finding one.
 */
#include "features/badge_race/badge_race_data.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/nullable_json_parser.h"
#include "engine/data/register.h"
#include "events/framework/event_calendar.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(BadgeRaceConfigurationItem)
REMOTE_CLASS(BadgeRaceRemoteConfig)
SAVED_CLASS(BadgeRaceSaveData)

using Engine::DateTime;
using Items = std::vector<BadgeRaceConfigurationItem>;

namespace {

constexpr int DaysOfWeek = 7;

/// Whole numbers from 1 on; empty when there is anything else.
std::vector<int> ParseNumbers(std::string_view text) {
  // An empty text becomes [] and gives the same empty list as one that can't be read; IsGood
  // checks the ranges.
  return NullableJsonParser<std::vector<int>>::Parse("[" + std::string(text) + "]").value_or(std::vector<int>());
}

/// Counted from the hour at which races change.
DateTime RaceDay(DateTime utc, int startHour) { return utc.AddSeconds(-3600.0 * startHour).Date(); }

/// Which day of the race it is, from 0; -1 when it doesn't run.
int DayOfRace(const BadgeRaceConfigurationItem& race, DateTime utc, int startHour) {
  // Turns a Sunday counted as 0 into 7 and leaves 1 to 6 as they are.
  const int weekday = (RaceDay(utc, startHour).DayOfWeek() + DaysOfWeek - 1) % DaysOfWeek + 1;
  const std::vector<int> days = ParseNumbers(race.availableDays);
  const auto found = std::find(days.begin(), days.end(), weekday);
  // The last listed day just marks the end: with 1,2,3 and start hour 8 the race stops on
  // Wednesday at 8, and from then on a list beginning with 3 can run.
  return found == days.end() || found + 1 == days.end() ? -1 : static_cast<int>(found - days.begin());
}

bool IsGood(const BadgeRaceConfigurationItem& race) {
  const std::vector<int> days = ParseNumbers(race.availableDays), steps = race.MultiplierArray();
  if (days.size() < 2 || steps.empty() ||
      std::any_of(steps.begin(), steps.end(), [](int step) { return step < 1; }))
    return false;
  // After 7 comes 1, so 5,6,7,1 passes and 1,3 doesn't.
  for (std::size_t i = 0; i < days.size(); ++i)
    if (days[i] < 1 || days[i] > DaysOfWeek || (i > 0 && days[i] != days[i - 1] % DaysOfWeek + 1)) return false;
  return true;
}

const BadgeRaceConfigurationItem* Find(const Items& races, DateTime utc) {
  const auto found = std::find_if(races.begin(), races.end(), [&](const auto& race) {
    return race.IsAvailable(utc, BadgeRaceRemoteConfig::BadgeRaceStartUTCTime);
  });
  // Points into races, which must outlive the result. Where races overlap, the first in the list
  // wins.
  return found == races.end() ? nullptr : &*found;
}

bool IsWholeWeek(const Items& races) {
  // Taking a start hour from 0 to 23 off the last second of a day stays within that day, so the
  // seven probes hit each race day once.
  const DateTime monday(2026, 3, 2, 23, 59, 59, DateTime::Kind::Utc);
  for (int day = 0; day < DaysOfWeek; ++day)
    if (!Find(races, monday.AddDays(day))) return false;
  return std::all_of(races.begin(), races.end(), IsGood);
}

}  // namespace

std::vector<int> BadgeRaceConfigurationItem::MultiplierArray() const { return ParseNumbers(multiplier); }

// Needs a list that isn't empty, as front() is undefined on an empty one.
int BadgeRaceConfigurationItem::FirstWeekday() const { return ParseNumbers(availableDays).front(); }

int BadgeRaceConfigurationItem::PeriodInDays() const {
  return static_cast<int>(ParseNumbers(availableDays).size()) - 1;
}

bool BadgeRaceConfigurationItem::IsAvailable(DateTime utc, int startHour) const {
  return DayOfRace(*this, utc, startHour) >= 0;
}

DateTime BadgeRaceConfigurationItem::GetEndDate(DateTime utc, int startHour) const {
  // With 1,2,3 and hour 8, Tuesday at 10 is day 1 of a period of 2, so one day is left and the end
  // is Wednesday at 8.
  const int daysLeft = PeriodInDays() - std::max(0, DayOfRace(*this, utc, startHour));
  return RaceDay(utc, startHour).AddDays(daysLeft).AddSeconds(3600.0 * startHour);
}

Items BadgeRaceRemoteConfig::BadgeRaceConfigurationItems() {
  using Parser = NullableJsonParser<Items>;
  if (auto remote = Parser::Parse(BadgeRaceConfigurationJson); remote && IsWholeWeek(*remote)) return *remote;
  AppLog::Warning("The races of the week can't be used: " + BadgeRaceConfigurationJson,
                  "GetBadgeRaceConfiguration");
  return Parser::Parse(ShippedRaces).value();
}

BadgeRaceConfigurationItem BadgeRaceRemoteConfig::GetBadgeRaceConfiguration(DateTime utc) {
  const Items races = BadgeRaceConfigurationItems();
  return *Find(races, utc);
}

void BadgeRaceSaveData::Save() { SDK::SaveManager::SaveClass<BadgeRaceSaveData>(); }

int BadgeRaceSaveData::GetCurrentMultiplier() {
  const std::vector<int> steps = CurrentBadgeRaceConfigurationItem.MultiplierArray();
  if (steps.empty()) return 1;
  // An index beyond the steps stays on the last: with 1,2,4, index 5 gives 4.
  return steps[static_cast<std::size_t>(std::clamp(CurrentMultiplierIndex, 0, static_cast<int>(steps.size()) - 1))];
}

}  // namespace Game
