/*
 * Turns written lists of events and of weekdays into spans of days, and answers from them when an
 * event runs, begins and ends. A group's list lays its entries one behind the other along a loop
 * of days, which is counted from a saved start date; a weekday list holds numbers from 1, Monday,
 * to 7, Sunday. Dates from groups are looked up in the saved or the overridden groups, main days
 * before backup days. Weekdays step in for the start date when the groups give none, and for the
 * suitability of a day when the event is in no group.
 */
#include "events/framework/event_calendar.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/time_manager.h"
#include "engine/core/random.h"
#include "engine/data/enum_type.h"
#include "engine/data/text_parts.h"
#include "events/framework/game_event_id.h"

namespace Game {

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

constexpr int DaysOfWeek = 7;
/// A longer stretch is a slip of the pen.
constexpr int MostDays = 10'000;

// `DateTime::Min` as an argument means the present moment, in UTC; as an answer from the groups it
// means that there is no date.
DateTime OrNow(DateTime time) { return time == DateTime::Min ? TimeManager::GetUtcTime() : time; }

// Entries of a group

struct Entry {
  GameEventID event;
  int subType, days;
};

// Takes the name of an event or its number, but a number only if the enum has it.
std::optional<GameEventID> ParseEvent(std::string_view text) {
  const auto number = Engine::ParseNumber(text);
  for (const Engine::EnumName& name : LargeEnumNames(GameEventID()))
    if (text == name.name || number == name.value) return static_cast<GameEventID>(name.value);
  return {};
}

std::size_t DigitsFrom(std::string_view text, std::size_t start) {
  return std::min(text.find_first_not_of("0123456789", start), text.size()) - start;
}

/// "Cauldron_0|7", and whatever stands behind it.
std::optional<Entry> ParseEntry(std::string_view text) {
  // A name may hold underscores itself, so each one is tried until digits, a bar and digits
  // follow. In "Cauldron_0|7" that is place 8: the sub type is 0 and the length 7.
  for (std::size_t at = text.find('_', 1); at < text.size(); at = text.find('_', at + 1)) {
    const std::size_t subType = DigitsFrom(text, at + 1), bar = at + 1 + subType;
    if (subType == 0 || bar >= text.size() || text[bar] != '|') continue;
    const std::size_t days = DigitsFrom(text, bar + 1);
    if (days == 0) continue;
    const auto event = ParseEvent(Engine::Trimmed(text.substr(0, at)));
    const auto variant = Engine::ParseNumber(text.substr(at + 1, subType)),
               length = Engine::ParseNumber(text.substr(bar + 1, days));
    if (!event || !variant || !length || *length > MostDays) return {};
    return Entry{*event, *variant, *length};
  }
  return {};
}

/// Gives the number of days.
int ReadList(std::string_view list, EventInfoDictionary& events, const EventInfoDictionary* mainEvents) {
  // The next entry starts where the last one ended: "Cauldron_0|7,NoEvent_0|2,Cauldron_0|5" gives
  // Cauldron the slots 0 to 7 and 9 to 14, and returns 14.
  int day = 0;
  for (const std::string_view part : Engine::Split(list, ',')) {
    const auto entry = ParseEntry(part);
    if (!entry) {
      if (!Engine::Trimmed(part).empty())
        AppLog::Error('"' + std::string(part) + "\" is no event with its days. Those behind it come earlier.",
                      "ReadList");
      continue;
    }
    ActiveDaysPair slot{day, day + entry->days, {}, mainEvents != nullptr, GameEventID::None};
    day = slot.EndDay;
    // A pause has no slot, but its days must be added to `day` before it is skipped, or all that
    // follows would move forward.
    if (entry->event == GameEventID::NoEvent) continue;
    // Made anew at each reading: the same list read twice gives slots with other ids.
    slot.EventHashID = Engine::NewGuid();
    // A backup slot belongs to the first main event with a single slot that covers it whole.
    // Beside main days 0 to 7, a backup from 2 to 5 finds its event, while one from 5 to 9 keeps
    // `None`.
    if (mainEvents)
      for (const auto& [id, main] : *mainEvents)
        if (slot.MainEventID == GameEventID::None &&
            std::any_of(main.ActiveDays.begin(), main.ActiveDays.end(), [&](const ActiveDaysPair& days) {
              return days.StartDay <= slot.StartDay && days.EndDay >= slot.EndDay;
            }))
          slot.MainEventID = id;
    // The first entry of an event settles its sub type; later ones add only their days.
    if (!events.Contains(entry->event)) events.Set(entry->event, {entry->event, entry->subType, {}});
    events[entry->event].ActiveDays.push_back(std::move(slot));
  }
  return day;
}

}  // namespace

// The main list must be read first, since backup slots look for their main event in it. It alone
// sets the period; without it the backup list is not read either.
EventQueueUtilsHelper::Lists EventQueueUtilsHelper::CreateEventInfoLists(std::string_view main,
                                                                         std::string_view backup) {
  Lists lists;
  if (main.empty()) return lists;
  lists.groupPeriod = ReadList(main, lists.main, nullptr);
  ReadList(backup, lists.backup, &lists.main);
  return lists;
}

// Groups

double EventQueueSaveHelper::CurrentDateDaysDifference(DateTime date) {
  // Can be a fraction, and is negative for a date before the start.
  return (OrNow(date) - EventQueueSaveData::EventQueueStartWeekDate()).TotalDays();
}

namespace {

const EventGroupInfo* FindIn(const EventGroupInfos& groups, GameEventID event) {
  for (const auto& [type, group] : groups)
    if (group.Lists(event)) return &group;
  return nullptr;
}

// `saved` chooses between the groups in the save and the overridden ones of the configuration.
const EventGroupInfo* FindIn(bool saved, GameEventID event) {
  return FindIn(saved ? EventQueueSaveData::EventGroupInfos : EventQueueConfigHelper::OverriddenEventGroupInfos,
                event);
}

/// What the event's main days say, or else its days as a backup; `DateTime::Min` when neither does.
template <class Ask>
DateTime AskGroup(bool saved, GameEventID event, const Ask& ask) {
  // Only the first group that lists the event is asked. If neither of its lists has a date, later
  // groups are not tried.
  if (const EventGroupInfo* group = FindIn(saved, event))
    for (const auto* events : {&group->EventInfos, &group->BackUpEventInfos})
      if (const EventInfo* info = events->Find(event))
        if (const DateTime date = ask(*group, *info); date != DateTime::Min) return date;
  return DateTime::Min;
}

}  // namespace

const EventGroupInfo* EventQueueSaveHelper::FindGroup(GameEventID event) { return FindIn(true, event); }

// Main and backup days count alike here.
bool EventQueueSaveHelper::IsEventActiveOnDate(GameEventID event, DateTime date) {
  const EventGroupInfo* group = FindGroup(event);
  if (!group) return false;
  const double day = group->DayOfTheLoop(date);
  const EventInfo *main = group->EventInfos.Find(event), *backup = group->BackUpEventInfos.Find(event);
  return (main && main->IsActiveInGivenDay(day)) || (backup && backup->IsActiveInGivenDay(day));
}

// The first group with the event in the chosen list decides: if the day lies in none of its slots,
// the answer is empty and no other group is searched.
std::string EventQueueSaveHelper::GetEventHashIdInGivenDay(GameEventID event, bool isBackup, DateTime date) {
  for (const auto& [type, group] : EventQueueSaveData::EventGroupInfos)
    if (const EventInfo* info = (isBackup ? group.BackUpEventInfos : group.EventInfos).Find(event)) {
      const ActiveDaysPair* slot = info->Slot(group.DayOfTheLoop(date));
      return slot ? slot->EventHashID : std::string();
    }
  return {};
}

std::string EventQueueUtilsHelper::FindQueueGroupOfEvent(GameEventID event, bool fromSave) {
  const EventGroupInfo* group = FindIn(fromSave, event);
  return group ? group->EventGroupType : std::string();
}

DateTime EventQueueUtilsHelper::CalculateEventStartDate(GameEventID event, const AllowedDays& days, DateTime time,
                                                        bool fromSave) {
  const DateTime date =
      AskGroup(fromSave, event, [now = OrNow(time)](const EventGroupInfo& group, const EventInfo& info) {
        return info.GetStartDayOfEvent(group.DayOfTheLoop(now), now);
      });
  return date == DateTime::Min ? EventUtils::GetEventStartDate(days) : date;
}

// Has no weekdays to fall back on: without a date from the groups the caller gets `DateTime::Min`.
DateTime EventQueueUtilsHelper::CalculateEventFinishDate(GameEventID event, DateTime time, bool fromSave) {
  return AskGroup(fromSave, event, [now = OrNow(time)](const EventGroupInfo& group, const EventInfo& info) {
    return info.GetFinishDayOfEvent(group.DayOfTheLoop(now), now);
  });
}

DateTime EventQueueUtilsHelper::CalculateClosestEventStartDate(GameEventID event, DateTime time, bool fromSave) {
  return AskGroup(fromSave, event, [now = OrNow(time)](const EventGroupInfo& group, const EventInfo& info) {
    return info.GetClosestStartDateOfEvent(group.DayOfTheLoop(TimeManager::GetUtcTime()), group.PeriodInDays, now);
  });
}

// Weeks

namespace {

// Sunday leads on to Monday: 7 % 7 + 1 = 1.
int NextDay(int day) { return day % DaysOfWeek + 1; }

bool IsWeekFromMonday(const AllowedDays& days) { return days.size() == DaysOfWeek && days.front() == 1; }

// `DayOfWeek` has Sunday as 0, the lists have it as 7.
int WeekdayOf(DateTime liveOpsDay) { return liveOpsDay.DayOfWeek() == 0 ? DaysOfWeek : liveOpsDay.DayOfWeek(); }

/// From an entry to the last one of its days in a row. A full week ends on Sunday, however it is written.
int LastOfRun(const AllowedDays& days, int today) {
  if (IsWeekFromMonday(days)) return DaysOfWeek - 1;
  int last = today;
  // Looks only further on in the list, so its order matters: on a Saturday "5,6,7,1" runs on to
  // Monday, at place 3, but "1,5,6,7" ends on Sunday. Seven entries stop at Sunday even if Monday
  // is written behind it.
  while (days.size() < DaysOfWeek || days[last] != DaysOfWeek) {
    const auto next = std::find(days.begin() + last, days.end(), NextDay(days[last]));
    if (next == days.end()) break;
    last = static_cast<int>(next - days.begin());
  }
  return last;
}

int FirstOfRun(const AllowedDays& days, int today) {
  if (IsWeekFromMonday(days)) return 0;
  const bool isFullWeek = days.size() == DaysOfWeek;
  int first = today;
  // Fewer than seven entries lack some weekday, so the walk back must end there, although it
  // searches the whole list each time. A full week stops at Monday.
  while (!isFullWeek || days[first] != 1) {
    // Of a full week only what is written before: it begins where its list does.
    const auto end = isFullWeek ? days.begin() + first : days.end();
    const auto before = std::find_if(std::make_reverse_iterator(end), days.rend(),
                                     [&](int day) { return NextDay(day) == days[first]; });
    if (before == days.rend()) break;
    first = static_cast<int>(days.rend() - before) - 1;
  }
  // The step from Monday back to Sunday can land behind today's place: "1,2,6,7" on a Monday goes
  // from place 0 to 3 and then 2. The cut keeps the start from lying in the future.
  return std::min(first, today);
}

// A negative `daysLater` goes back.
DateTime ResetOf(DateTime liveOpsDay, int daysLater) {
  return liveOpsDay.AddDays(daysLater) + TimeSpan::Hours(EventUtils::LiveOpsEventResetHour);
}

}  // namespace

// One bad entry discards the whole list, and `otherwise` is read in its place. An empty text is no
// error and gives no days.
AllowedDays EventUtils::SplitAllowedDays(std::string_view text, std::string_view otherwise) {
  AllowedDays days;
  for (const std::string_view part : Engine::Split(text, ',')) {
    if (text.empty()) break;
    const auto day = Engine::ParseNumber(Engine::Trimmed(part));
    if (!day || *day < 0 || *day > DaysOfWeek) {
      AppLog::Error("No list of weekdays: " + std::string(text), "SplitAllowedDays");
      // When `otherwise` itself is bad the two texts are equal, and the empty list ends the
      // recursion.
      return text == otherwise ? AllowedDays() : SplitAllowedDays(otherwise, otherwise);
    }
    // Sunday may be written as 0 or 7; "0,1" becomes 7 and 1.
    days.push_back(*day == 0 ? DaysOfWeek : *day);
  }
  return days;
}

// For an event in a group the groups alone decide, and `days` is ignored.
DaySuitability EventUtils::CheckForDaySuitabilityFromGroups(GameEventID event, const AllowedDays& days) {
  if (!IsEventInAnyGroup(event)) return CheckForDaySuitabilityForEvent(days);
  if (!EventQueueSaveHelper::IsEventActiveNow(event)) return {};
  return {true, EventQueueUtilsHelper::CalculateEventFinishDate(event)};
}

DaySuitability EventUtils::CheckForDaySuitabilityForEvent(const AllowedDays& days, DateTime time) {
  const DateTime today = TimeManagerHelper::LiveOpsDay(OrNow(time));
  if (std::find(days.begin(), days.end(), WeekdayOf(today)) == days.end()) return {};
  return {true, GetEventFinishDate(days, time)};
}

DateTime EventUtils::GetEventStartDate(const AllowedDays& days, DateTime time) {
  const DateTime today = TimeManagerHelper::LiveOpsDay(OrNow(time));
  const auto found = std::find(days.rbegin(), days.rend(), WeekdayOf(today));
  // `DateTime::Min` when today isn't listed, or when the list has more than seven entries.
  if (found == days.rend() || days.size() > DaysOfWeek) return DateTime::Min;
  const int index = static_cast<int>(days.rend() - found) - 1;
  // Places in the list are counted as days, so the days of a run must stand side by side. With
  // "5,6,7,1" on a Sunday, place 2, the run begins at place 0: two days back, on Friday at the
  // reset hour.
  return ResetOf(today, FirstOfRun(days, index) - index);
}

std::optional<DateTime> EventUtils::GetEventFinishDate(const AllowedDays& days, DateTime time) {
  const DateTime today = TimeManagerHelper::LiveOpsDay(OrNow(time));
  const auto found = std::find(days.begin(), days.end(), WeekdayOf(today));
  if (found == days.end() || days.size() > DaysOfWeek) return {};
  const int index = static_cast<int>(found - days.begin());
  // The end is the last second before the reset that follows the run. With "5,6,7,1" on a
  // Saturday, 3 - 1 + 1 = 3 days lead to Tuesday's reset, less one second.
  return ResetOf(today, LastOfRun(days, index) - index + 1).AddSeconds(-1);
}

}  // namespace Game
