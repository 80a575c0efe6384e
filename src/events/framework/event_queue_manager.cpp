/*
 * Leads the event managers through their common moments and decides which of them may be active in
 * a group. They are collected when the remote values stand, then initialized, and later called at
 * a reset, at midnight and when one of them has finished completely. The group update comes before
 * the hooks that are called in two passes, so these already find the groups in force.
 * IsEventActive answers from the played groups, and asks managers whether they still hold the
 * group or have given way.
 */
#include "events/framework/event_queue_manager.h"

#include <algorithm>

#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/core/guard.h"
#include "engine/data/register.h"
#include "events/framework/event_calendar.h"
#include "events/framework/event_group_update.h"
#include "events/framework/game_event_id.h"

namespace Game {

COMPONENT(EventQueueManager)

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;

// The events

void EventQueueManager::Collect() {
  auto found = AppManager::GetManagers<BaseEventManager>();
  const auto placeOf = [this](const BaseEventManager* manager) {
    // An event missing from `order` gets the place after its end, so it comes behind the listed
    // ones, and the stable sort keeps such events in the sequence they were found in.
    return std::find(order.begin(), order.end(), manager->GameEventID()) - order.begin();
  };
  std::stable_sort(found.begin(), found.end(),
                   [&](const auto* a, const auto* b) { return placeOf(a) < placeOf(b); });
  eventManagers.clear();
  for (BaseEventManager* manager : found) {
    eventManagers.emplace_back(*manager);
    Listen(manager->EventFinishedCompletely, &EventQueueManager::OnEventFinishedCompletely);
  }
}

BaseEventManager* EventQueueManager::Find(GameEventID event) const {
  for (const auto& manager : eventManagers)
    if (manager && manager->GameEventID() == event) return manager.Get();
  return nullptr;
}

void EventQueueManager::ForEach(const char* hook, const std::function<void(BaseEventManager&)>& call) const {
  for (const auto& manager : eventManagers)
    if (manager) Engine::Guarded(hook, [&] { call(*manager); });
}

void EventQueueManager::ForEachTwice(void (BaseEventManager::*hook)(bool), const char* name) const {
  // Two whole passes, not two calls in a row: the managers have had their turn as main events
  // before a backup is considered, so a backup can go by what the main ones decided.
  for (const bool checkingBackup : {false, true})
    ForEach(name, [&](BaseEventManager& manager) { (manager.*hook)(checkingBackup); });
}

// What happens to all of them

void EventQueueManager::OnRemoteConfigLoaded() {
  Collect();
  ForEach("SetConfigInitializations", [](BaseEventManager& manager) { manager.SetConfigInitializations(); });
  // The configured groups must stand before OnRemoteConfigLoaded, so that a manager can already
  // ask there whether its event is planned for a group.
  EventQueueConfigHelper::InitializeConfigHelper(eventQueueDefaultsSo ? eventQueueDefaultsSo->defaultEventGroups
                                                                      : EventGroupExporterDictionary());
  ForEach("OnRemoteConfigLoaded", [](BaseEventManager& manager) { manager.OnRemoteConfigLoaded(); });
  Dispatch<EventQueueRemoteConfigLoaded>();
}

void EventQueueManager::Initialize() {
  ForEach("Initialize", [](BaseEventManager& manager) { manager.Initialize(); });
  // Events that are over get the chance to end before the groups are updated, as a group with a
  // running event isn't replaced.
  ForEach("OnNeedToCheckCanTerminateWhenAppOpen",
          [](BaseEventManager& manager) { manager.OnNeedToCheckCanTerminateWhenAppOpen(); });
  EventGroupUpdate(*this).Run();
  ForEachTwice(&BaseEventManager::OnAllEventManagersInitialized, "OnAllEventManagersInitialized");
  Dispatch<EventQueueInitialized>();
  Listen<Common::LiveOpsReset>([this] {
    OnNewDay(&BaseEventManager::OnLiveOpsReset, "OnLiveOpsReset");
    Dispatch<EventQueueOnLiveOpReset>();
  });
  Listen<Common::Midnight>([this] {
    OnNewDay(&BaseEventManager::OnMidnight, "OnMidnight");
    Dispatch<EventQueueOnMidnight>();
  });
}

void EventQueueManager::OnNewDay(void (BaseEventManager::*hook)(bool), const char* name) {
  ForEach("OnNeedToCheckCanTerminateEventOnResetTime",
          [](BaseEventManager& manager) { manager.OnNeedToCheckCanTerminateEventOnResetTime(); });
  EventGroupUpdate(*this).Run();
  ForEachTwice(hook, name);
}

void EventQueueManager::OnEventFinishedCompletely() {
  // The finished event may have been the one that held a change back, so the groups are updated
  // before others try to start.
  EventGroupUpdate(*this).Run();
  ForEachTwice(&BaseEventManager::TryToStartEventAfterAnotherEventFinished,
               "TryToStartEventAfterAnotherEventFinished");
}

// Who may run

ActiveEvents EventQueueManager::GetActiveEventForGroup(GameEventID event, DateTime utc) const {
  const EventGroupInfo* group = EventQueueSaveHelper::FindGroup(event);
  return group ? group->GetActiveEventToday(utc) : ActiveEvents();
}

bool EventQueueManager::IsEventInAnyGroup(GameEventID event) const { return EventUtils::IsEventInAnyGroup(event); }

bool EventQueueManager::IsEventPlanningToGotIntoGroup(GameEventID event) const {
  return !EventQueueUtilsHelper::FindQueueGroupOfEvent(event, false).empty();
}

int EventQueueManager::GetPeriodOfTheGroup(GameEventID event) const {
  const EventGroupInfo* group = EventQueueSaveHelper::FindGroup(event);
  return group ? group->PeriodInDays : 7;
}

// `utc` chooses the day, but whether others hold the group or have given way is judged by their
// present state.
EventQueueManager::Answer EventQueueManager::IsEventActive(GameEventID event, DateTime utc) const {
  const EventGroupInfo* group = EventQueueSaveHelper::FindGroup(event);
  // It waits until its group is played.
  if (!group) return {!IsEventPlanningToGotIntoGroup(event), {}};
  const ActiveEvents today = group->GetActiveEventToday(utc);
  if (today.main == GameEventID::None) return {true, {}};
  if (event != today.main && event != today.backup) return {};
  // A backup on a day without a main event has nobody to wait for.
  if (today.main == GameEventID::NoEvent) return {true, {}};
  // The day alone isn't enough: the event of the days before may still hold the group, and then
  // this one has to wait.
  if (event == today.main) return {!DoesAnotherRun(*group, event), today.mainHash};
  return {HasGivenWay(today.main), today.backupHash};
}

bool EventQueueManager::DoesAnotherRun(const EventGroupInfo& group, GameEventID event) const {
  return std::any_of(eventManagers.begin(), eventManagers.end(), [&](const auto& manager) {
    return manager && manager->GameEventID() != event && group.Lists(manager->GameEventID()) &&
           manager->HoldsItsGroup();
  });
}

bool EventQueueManager::HasGivenWay(GameEventID mainEvent) const {
  const BaseEventManager* manager = Find(mainEvent);
  // A main event without a manager doesn't give way, so its backup stays inactive.
  if (!manager) return false;
  const TimeSpan enough = TimeSpan::Minutes(EventQueueRemoteConfig::BackupActivationMinTimeInMinutes);
  // With 60 minutes required, a main event that finished early with 90 left makes room, and one
  // with exactly 60 left doesn't. One that isn't available makes room however little time remains.
  const bool isDone = manager->IsEventFinishedEarlyThisCycle() &&
                      manager->CurrentEventEndTime() - TimeManager::GetUtcTime() > enough;
  return isDone || !manager->Available();
}

}  // namespace Game
