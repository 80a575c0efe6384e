#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "events/framework/event_groups.h"

namespace Game {

// On which days does an event run? The day of live events begins at 08:00 UTC.
//
// An event that stands in a group runs when the group says so; any other runs on its own days of the week. Most
// events need only `EventUtils::CheckForDaySuitabilityFromGroups` and
// `EventQueueUtilsHelper::CalculateEventStartDate`.

/// Days of the week, Monday is 1, in the order in which they follow each other: "5,6,7" is a long weekend.
using AllowedDays = std::vector<int>;

struct DaySuitability {
  /// The event's day is today.
  bool isActive = false;
  /// 07:59:59 UTC after its last day, when it has one.
  std::optional<Engine::DateTime> finish;
  explicit operator bool() const { return isActive; }
};

/// The groups that are played now. `DateTime::Min` stands for now; all times are UTC.
struct EventQueueSaveHelper {
  /// None when no group lists the event: the week decides.
  static const EventGroupInfo* FindGroup(GameEventID event);
  static bool IsEventActiveOnDate(GameEventID event, Engine::DateTime date);
  static bool IsEventActiveNow(GameEventID event) { return IsEventActiveOnDate(event, Engine::DateTime::Min); }
  /// Names the slot; empty when it isn't the event's day.
  static std::string GetEventHashIdInGivenDay(GameEventID event, bool isBackup, Engine::DateTime date);
  /// Since the epoch, with the fraction.
  static double CurrentDateDaysDifference(Engine::DateTime date);
};

struct EventQueueUtilsHelper {
  struct Lists {
    EventInfoDictionary main, backup;
    int groupPeriod = 0;
  };
  /// Entries that can't be read are left out, and take no days.
  static Lists CreateEventInfoLists(std::string_view mainEvents, std::string_view backupEvents);

  /// The name of the group that lists the event; empty without one.
  static std::string FindQueueGroupOfEvent(GameEventID event, bool fromSave);
  /// When the days began that run at `time`, by the group or else by the week: the event's cycle is known by it.
  static Engine::DateTime CalculateEventStartDate(GameEventID event, const AllowedDays& days,
                                                  Engine::DateTime time = Engine::DateTime::Min,
                                                  bool fromSave = true);
  /// `DateTime::Min` when no group says it.
  static Engine::DateTime CalculateEventFinishDate(GameEventID event, Engine::DateTime time = Engine::DateTime::Min,
                                                   bool fromSave = true);
  /// When it runs next; in the past when it runs already.
  static Engine::DateTime CalculateClosestEventStartDate(GameEventID event,
                                                         Engine::DateTime time = Engine::DateTime::Min,
                                                         bool fromSave = true);
};

struct EventUtils {
  static constexpr int LiveOpsEventResetHour = 8;

  /// From a remote text; a broken one is logged, and the other one counts.
  static AllowedDays SplitAllowedDays(std::string_view text, std::string_view otherwise = "1,2,3,4,5,6,7");

  /// Is today a day of the event? By its group, or else by its week. Whether it may run besides the others of its
  /// group is another question: `BaseEventManager::IsEventActiveInQueue`.
  static DaySuitability CheckForDaySuitabilityFromGroups(GameEventID event, const AllowedDays& days);
  static bool IsEventInAnyGroup(GameEventID event) { return EventQueueSaveHelper::FindGroup(event) != nullptr; }

  // By the week alone
  static DaySuitability CheckForDaySuitabilityForEvent(const AllowedDays& days,
                                                       Engine::DateTime time = Engine::DateTime::Min);
  /// Of the days in a row that today belongs to; `DateTime::Min` when it isn't one of them.
  static Engine::DateTime GetEventStartDate(const AllowedDays& days, Engine::DateTime time = Engine::DateTime::Min);
  static std::optional<Engine::DateTime> GetEventFinishDate(const AllowedDays& days,
                                                            Engine::DateTime time = Engine::DateTime::Min);
};

}  // namespace Game
