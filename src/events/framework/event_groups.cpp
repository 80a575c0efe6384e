/*
 * Turns the configured texts into groups and answers what a group has at a given moment.
 * InitializeConfigHelper takes the remote groups or else the game's own, applies the overrides and
 * builds the lists of slots. For a question, the moment becomes a fractional day of the loop, Slot
 * finds the stretch that contains it, and the date methods move from the moment by the distance to
 * the stretch's edge. The saved start date also sets the hour at which days change.
 */
#include "events/framework/event_groups.h"

#include <algorithm>
#include <cmath>

#include "app/nullable_json_parser.h"
#include "engine/data/register.h"
#include "events/framework/event_calendar.h"
#include "events/framework/game_event_id.h"

namespace Game {

RECORD(EventGroupsExporter)
RECORD(ActiveDaysPair)
RECORD(EventInfo)
RECORD(EventGroupInfo)
DATA_ASSET(EventQueueDefaultsSO)
REMOTE_CLASS(EventQueueRemoteConfig)
SAVED_CLASS(EventQueueSaveData)

using Engine::DateTime;
using Engine::TimeSpan;

// An event

const ActiveDaysPair* EventInfo::Slot(double day) const {
  const auto found =
      std::find_if(ActiveDays.begin(), ActiveDays.end(), [&](const auto& slot) { return slot.Contains(day); });
  return found == ActiveDays.end() ? nullptr : &*found;
}

namespace {

/// On the day of that moment, when loops begin.
DateTime AtReset(DateTime time) {
  return (time.Date() + EventQueueSaveData::EventQueueStartWeekDate().TimeOfDay()).WithKind(DateTime::Kind::Utc);
}

}  // namespace

// `day` and `now` must describe the same moment. For a slot from 7 to 10, day 8.5 is 20:00: going
// back 1.5 days gives 08:00 of day 7, and AtReset removes what rounding of the fraction may have
// added.
DateTime EventInfo::GetStartDayOfEvent(double day, DateTime now) const {
  const ActiveDaysPair* slot = Slot(day);
  return slot ? AtReset(now.AddDays(slot->StartDay - day)) : DateTime::Min;
}

DateTime EventInfo::GetFinishDayOfEvent(double day, DateTime now) const {
  const ActiveDaysPair* slot = Slot(day);
  // On day 8.5 the slot from 7 to 10 ends 1.5 days ahead, at 08:00 of day 10; one second less
  // makes it 07:59:59.
  return slot ? AtReset(now.AddDays(slot->EndDay - day)).AddSeconds(-1) : DateTime::Min;
}

DateTime EventInfo::GetClosestStartDateOfEvent(double day, int groupPeriod, DateTime time) const {
  if (ActiveDays.empty()) return DateTime::Min;
  for (const ActiveDaysPair& slot : ActiveDays)
    if (day <= slot.EndDay) return time.AddDays(slot.StartDay - day);
  // After the last slot the first one of the next loop counts: with a period of 14, a first slot
  // that starts on day 0 and a current day of 8.5, it begins in 5.5 days.
  return time.AddDays(groupPeriod - day + ActiveDays.front().StartDay);
}

// A group

double EventGroupInfo::DayOfTheLoop(DateTime utc) const {
  // The fraction survives: 20.5 days with a period of 14 give day 6.5.
  return std::fmod(EventQueueSaveHelper::CurrentDateDaysDifference(utc), PeriodInDays);
}

ActiveEvents EventGroupInfo::GetActiveEventToday(DateTime utc) const {
  if (EventInfos.IsEmpty()) return {};
  ActiveEvents today{GameEventID::NoEvent, GameEventID::NoEvent, {}, {}};
  const double day = DayOfTheLoop(utc);
  const auto look = [day](const EventInfoDictionary& events, GameEventID& event, std::string& hash) {
    // The search goes on after a match, so where slots overlap the later entry wins.
    for (const auto& [id, info] : events)
      if (const ActiveDaysPair* slot = info.Slot(day)) {
        event = id;
        hash = slot->EventHashID;
      }
  };
  look(EventInfos, today.main, today.mainHash);
  look(BackUpEventInfos, today.backup, today.backupHash);
  return today;
}

void EventGroupInfo::UpdateGroup(int groupPeriod, EventInfoDictionary mainEvents,
                                 EventInfoDictionary backupEvents) {
  PeriodInDays = groupPeriod;
  EventInfos = std::move(mainEvents);
  BackUpEventInfos = std::move(backupEvents);
}

DateTime EventQueueSaveData::EventQueueStartWeekDate() {
  // The flag is read and set in one step: the date is written while the flag is still false, and
  // later calls return the stored one.
  if (!std::exchange(isEventQueueStartDateChanged, true))
    eventQueueStartDate = DateTime(2025, 9, 1, 8, 0, 0, DateTime::Kind::Utc);
  return eventQueueStartDate;
}

// What is configured

namespace {

EventGroupExporterDictionary Overridden(EventGroupExporterDictionary groups) {
  const auto overrides =
      NullableJsonParser<EventGroupExporterDictionary>::Parse(EventQueueRemoteConfig::EventGroupsOverrideJson);
  // Overrides don't fill an empty set of groups; it is returned as it is.
  if (groups.IsEmpty() || !overrides) return groups;
  for (const auto& [type, group] : *overrides)
    if (group.eventIDList.empty())
      groups.Erase(type);
    else
      groups.Set(type, group);
  return groups;
}

}  // namespace

void EventQueueConfigHelper::InitializeConfigHelper(const EventGroupExporterDictionary& defaultGroups) {
  const auto remote =
      NullableJsonParser<EventGroupExporterDictionary>::Parse(EventQueueRemoteConfig::EventGroupJson);
  OverriddenDefaultGroups = Overridden(remote.value_or(defaultGroups));
  OverriddenEventGroupInfos.Clear();
  for (const auto& [type, group] : OverriddenDefaultGroups) {
    if (group.eventIDList.empty()) continue;
    auto lists = EventQueueUtilsHelper::CreateEventInfoLists(group.eventIDList, group.backupList);
    OverriddenEventGroupInfos.Set(type, {type, lists.groupPeriod, std::move(lists.main), std::move(lists.backup)});
  }
}

}  // namespace Game
