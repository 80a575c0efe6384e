/*
 * Moves the played groups towards the configured ones and saves the result. Run renews a group
 * that is played already, adds a new one and drops one that is no longer configured; an event
 * whose manager still holds its group delays the step that would replace or remove that group.
 * Resets of managers come before the new lists take effect. What has to wait is simply tried again
 * on the next Run.
 */
#include "events/framework/event_group_update.h"

#include <algorithm>

#include "engine/core/guard.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/game_event_id.h"
#include "sdk/core/save_manager.h"

namespace Game {

namespace {

template <class Map, class Condition>
void EraseIf(Map& map, const Condition& fits) {
  // Erase hands back the entry after the removed one, so the loop neither skips a neighbour nor
  // uses a dead iterator.
  for (auto at = map.begin(); at != map.end();) at = fits(*at) ? map.Erase(at) : std::next(at);
}

/// Whoever stands in for an event that is gone goes too.
void PruneBackups(EventGroupInfo& group) {
  // A slot that names no main event is kept; a backup left without slots goes as a whole.
  EraseIf(group.BackUpEventInfos, [&](auto& entry) {
    auto& slots = entry.second.ActiveDays;
    std::erase_if(slots, [&](const ActiveDaysPair& slot) {
      return slot.MainEventID != GameEventID::None && !group.EventInfos.Contains(slot.MainEventID);
    });
    return slots.empty();
  });
}

}  // namespace

// An event without a manager counts as idle, and so does one whose guarded call ends before it
// assigns the answer.
bool EventGroupUpdate::Runs(GameEventID event) const {
  const BaseEventManager* manager = queue.Find(event);
  bool runs = false;
  if (manager) Engine::Guarded("EventGroupUpdate", [&] { runs = manager->HoldsItsGroup(); });
  return runs;
}

bool EventGroupUpdate::AnyRuns(const EventGroupInfo& group) const {
  const auto runs = [this](const auto& entry) { return Runs(entry.first); };
  return std::any_of(group.EventInfos.begin(), group.EventInfos.end(), runs) ||
         std::any_of(group.BackUpEventInfos.begin(), group.BackUpEventInfos.end(), runs);
}

void EventGroupUpdate::Run() {
  const EventGroupInfos& configured = EventQueueConfigHelper::OverriddenEventGroupInfos;
  EventGroupInfos& played = EventQueueSaveData::EventGroupInfos;
  for (const auto& [type, group] : configured)
    if (EventGroupInfo* same = played.Find(type))
      Renew(*same, group);
    else if (!AnyRuns(group))
      Add(group);
  EraseIf(played, [&](const auto& entry) { return !configured.Contains(entry.first) && !AnyRuns(entry.second); });
  SDK::SaveManager::SaveClass<EventQueueSaveData>();
}

void EventGroupUpdate::Renew(EventGroupInfo& played, const EventGroupInfo& group) {
  for (const auto& [type, other] : EventQueueConfigHelper::OverriddenEventGroupInfos)
    if (type != played.EventGroupType)
      RemoveIdle(played, [&other](GameEventID event) { return other.Lists(event); });
  RemoveIdle(played, [this](GameEventID event) { return !queue.IsEventPlanningToGotIntoGroup(event); });

  // The new lists are checked too, because an event that is about to join may still run elsewhere.
  if (AnyRuns(played) || AnyRuns(group)) return;
  // Must precede UpdateGroup, which replaces the very lists that tell newcomers from events known
  // before. Main and backup lists are compared separately, so an event that changes from one to
  // the other counts as a newcomer.
  if (!played.EventInfos.IsEmpty()) Reset(group.EventInfos, &played.EventInfos);
  if (!played.BackUpEventInfos.IsEmpty()) Reset(group.BackUpEventInfos, &played.BackUpEventInfos);
  played.UpdateGroup(group.PeriodInDays, group.EventInfos, group.BackUpEventInfos);
  RemoveFromOthers(group);
}

void EventGroupUpdate::Add(const EventGroupInfo& group) {
  Reset(group.EventInfos, nullptr);
  Reset(group.BackUpEventInfos, nullptr);
  EventQueueSaveData::EventGroupInfos.Set(group.EventGroupType, group);
  RemoveFromOthers(group);
}

void EventGroupUpdate::RemoveIdle(EventGroupInfo& played, const Condition& fits) const {
  const auto goes = [&](const auto& entry) {
    // An event without a manager stays listed here, unlike in RemoveFromOthers.
    return fits(entry.first) && queue.Find(entry.first) && !Runs(entry.first);
  };
  EraseIf(played.EventInfos, goes);
  PruneBackups(played);
  EraseIf(played.BackUpEventInfos, goes);
}

void EventGroupUpdate::RemoveFromOthers(const EventGroupInfo& group) const {
  const auto goes = [&](const auto& entry) { return group.Lists(entry.first) && !Runs(entry.first); };
  for (auto& [type, other] : EventQueueSaveData::EventGroupInfos) {
    if (type == group.EventGroupType) continue;
    EraseIf(other.EventInfos, goes);
    EraseIf(other.BackUpEventInfos, goes);
  }
}

void EventGroupUpdate::Reset(const EventInfoDictionary& events, const EventInfoDictionary* knownBefore) const {
  for (const auto& [event, info] : events) {
    BaseEventManager* manager = queue.Find(event);
    if (manager && !(knownBefore && knownBefore->Contains(event)))
      Engine::Guarded("ResetOnChangeInEventQueue", [&] { manager->ResetOnChangeInEventQueue(); });
  }
}

}  // namespace Game
