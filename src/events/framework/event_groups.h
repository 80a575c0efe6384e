#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"

namespace Game {

enum class GameEventID;  // events/framework/game_event_id.h

/// A group as it is configured: "Cauldron_0|7,NoEvent_0|3,ClueHunt_0|4" is seven days of one event, three days of
/// nothing and four days of another, over and over. The number in the middle is a variant of the event.
struct EventGroupsExporter {
  std::string eventIDList;
  /// Events that may take over while the main one of these days doesn't run.
  std::string backupList;
  BOOST_DESCRIBE_CLASS(EventGroupsExporter, (), (eventIDList, backupList), (), ())
};
using EventGroupExporterDictionary = Engine::OrderedMap<std::string, EventGroupsExporter>;

/// The groups that the game brings along.
struct EventQueueDefaultsSO {
  EventGroupExporterDictionary defaultEventGroups;
  BOOST_DESCRIBE_CLASS(EventQueueDefaultsSO, (), (defaultEventGroups), (), ())
};

/// A stretch of days in the loop of a group.
struct ActiveDaysPair {
  int StartDay = 0;
  /// The first day after it.
  int EndDay = 0;
  /// Its own in every configuration.
  std::string EventHashID;
  bool IsEventBackup = false;
  /// Of a backup: whose days these are.
  GameEventID MainEventID{};

  bool Contains(double day) const { return StartDay <= day && day < EndDay; }
  BOOST_DESCRIBE_CLASS(ActiveDaysPair, (), (StartDay, EndDay, EventHashID, IsEventBackup, MainEventID), (), ())
};

/// The days of one event in the loop of its group. A day is counted from the loop's start, with its fraction.
struct EventInfo {
  GameEventID EventID{};
  int SubType = 0;
  std::vector<ActiveDaysPair> ActiveDays;

  /// None when the event doesn't run on that day.
  const ActiveDaysPair* Slot(double dayOfTheLoop) const;
  bool IsActiveInGivenDay(double dayOfTheLoop) const { return Slot(dayOfTheLoop) != nullptr; }
  /// 08:00:00 of the slot's first day, and 07:59:59 after its last; `DateTime::Min` without a slot.
  Engine::DateTime GetStartDayOfEvent(double currentDayOfTheLoop, Engine::DateTime now) const;
  Engine::DateTime GetFinishDayOfEvent(double currentDayOfTheLoop, Engine::DateTime now) const;
  /// Of the slot that runs or comes next, also in the next loop.
  Engine::DateTime GetClosestStartDateOfEvent(double currentDayOfTheLoop, int groupPeriod,
                                              Engine::DateTime time) const;

  BOOST_DESCRIBE_CLASS(EventInfo, (), (EventID, SubType, ActiveDays), (), ())
};
using EventInfoDictionary = Engine::OrderedMap<GameEventID, EventInfo>;

/// What a group has on one day: `NoEvent` on a day without, `None` when there is no group at all.
struct ActiveEvents {
  GameEventID main{}, backup{};
  std::string mainHash, backupHash;
};

/// Events that share a calendar, so that one runs after the other.
struct EventGroupInfo {
  std::string EventGroupType;
  int PeriodInDays = 0;
  EventInfoDictionary EventInfos, BackUpEventInfos;

  bool Lists(GameEventID event) const { return EventInfos.Contains(event) || BackUpEventInfos.Contains(event); }
  /// Since the loop began; negative before the first one.
  double DayOfTheLoop(Engine::DateTime utc) const;
  ActiveEvents GetActiveEventToday(Engine::DateTime utc) const;
  void UpdateGroup(int groupPeriod, EventInfoDictionary mainEvents, EventInfoDictionary backupEvents);

  BOOST_DESCRIBE_CLASS(EventGroupInfo, (), (EventGroupType, PeriodInDays, EventInfos, BackUpEventInfos), (), ())
};
using EventGroupInfos = Engine::OrderedMap<std::string, EventGroupInfo>;

struct EventQueueRemoteConfig {
  /// In the place of the game's own groups.
  static inline std::string EventGroupJson;
  /// Groups to replace or to add; one with an empty list is taken away.
  static inline std::string EventGroupsOverrideJson;
  /// A backup begins only when more than this is left of an event that was finished early.
  static inline int BackupActivationMinTimeInMinutes = 60;
  BOOST_DESCRIBE_CLASS(EventQueueRemoteConfig, (),
                       (EventGroupJson, EventGroupsOverrideJson, BackupActivationMinTimeInMinutes), (), ())
};

/// The groups that are played. One changes only while none of its events runs.
struct EventQueueSaveData {
  static inline Game::EventGroupInfos EventGroupInfos;
  static inline Engine::DateTime eventQueueStartDate =
      Engine::DateTime(2025, 9, 1, 8, 0, 0, Engine::DateTime::Kind::Utc);
  static inline bool isEventQueueStartDateChanged = false;

  /// When every loop began, for all players.
  static Engine::DateTime EventQueueStartWeekDate();
  BOOST_DESCRIBE_CLASS(EventQueueSaveData, (), (EventGroupInfos, eventQueueStartDate, isEventQueueStartDateChanged),
                       (), ())
};

/// Makes groups of what is configured.
struct EventQueueConfigHelper {
  /// What counts in this run, before any of it is saved.
  static inline EventGroupExporterDictionary OverriddenDefaultGroups;
  static inline EventGroupInfos OverriddenEventGroupInfos;

  static void InitializeConfigHelper(const EventGroupExporterDictionary& defaultGroups);
};

}  // namespace Game
