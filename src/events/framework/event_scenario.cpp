/*
 * Gives the debug panel a way to pick one live event and push it through its life. The actions and
 * the state line go through `Chosen`, which looks the event up anew each time, so a game without
 * the queue or without that event gets a text or no effect. Starting rewrites the saved calendar
 * first and only then lets the event's manager react to it. Letting the time run out moves the
 * game's clock and leaves the calendar as it is.
 */
#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "engine/shell/debug_options.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/game_event_id.h"
#include "sdk/core/save_manager.h"

// Lines of the debug panel that every live event has by being one.

namespace Game {
namespace {

using Engine::DateTime;
using Engine::DebugAction;
using Engine::DebugValue;

constexpr const char* Category = "Events";
/// For an event that has no days in any group.
constexpr int DaysWithoutGroup = 2;

GameEventID chosen = GameEventID::WinStreak;

BaseEventManager* Chosen() {
  const auto* queue = AppManager::GetManager<EventQueueManager>();
  return queue ? queue->Find(chosen) : nullptr;
}

// Takes the first stretch of days found in any group, as a main event or as a backup: days 3 to 5
// give 2. Later stretches of other lengths don't count.
int UsualDays(GameEventID event) {
  for (const auto& [type, group] : EventQueueSaveData::EventGroupInfos)
    for (const EventInfoDictionary* events : {&group.EventInfos, &group.BackUpEventInfos})
      if (const EventInfo* info = events->Find(event); info && !info->ActiveDays.empty())
        return info->ActiveDays.front().EndDay - info->ActiveDays.front().StartDay;
  return DaysWithoutGroup;
}

/// A group of its own, which has the event from today on. The queue takes it away once the event is over.
void PutIntoTodaysCalendar(GameEventID event) {
  // Large enough that the group's own loop doesn't come round while somebody tests.
  constexpr int Endless = 1'000'000;
  EventGroupInfo own{"Debug", Endless, {}, {}};
  const int today = static_cast<int>(std::floor(own.DayOfTheLoop(Engine::Clock::UtcNow())));
  // `UsualDays` has to read the groups before the loop below erases the event from them;
  // afterwards it would find nothing and fall back to `DaysWithoutGroup`.
  const ActiveDaysPair days{today, today + UsualDays(event), Engine::NewGuid(), false, GameEventID::None};
  own.EventInfos.Set(event, {event, 0, {days}});
  // The event must stand in one group only, or its old days would compete with the new ones.
  for (auto& [type, group] : EventQueueSaveData::EventGroupInfos) {
    group.EventInfos.Erase(event);
    group.BackUpEventInfos.Erase(event);
  }
  // The group goes in under its own type, so starting a second event replaces the group of the one
  // started before.
  EventQueueSaveData::EventGroupInfos.Set(own.EventGroupType, own);
  SDK::SaveManager::SaveClass<EventQueueSaveData>();
}

void Start(BaseEventManager& event) {
  // A running event, or one whose end the player hasn't seen, keeps its progress and its days.
  if (event.IsEventOnGoingOrWaitingUserToFinish()) return;
  PutIntoTodaysCalendar(event.GameEventID());
  // The manager drops what it held under the old calendar before it is unlocked and looks for its
  // slot in the new one.
  event.ResetOnChangeInEventQueue();
  if (event.Locked()) event.Unlock();
  event.OnAllEventManagersInitialized(false);
}

std::string Describe(const BaseEventManager& event) {
  if (event.IsEventOnGoing()) return "until " + event.CurrentEventEndTime().Format("yyyy-MM-dd HH:mm");
  // The check above has already taken the running events, so only those waiting for the player are
  // left here.
  if (event.IsEventOnGoingOrWaitingUserToFinish()) return "over, not seen yet";
  return event.Locked() ? "locked" : "doesn't run";
}

void WithChosen(const std::function<void(BaseEventManager&)>& act) {
  if (BaseEventManager* event = Chosen()) act(*event);
}

const DebugValue event(Category, "Event", chosen);
const DebugValue state(Category, "EventState",
                       [] { return Chosen() ? Describe(*Chosen()) : std::string("isn't in the game"); });
const DebugAction start(Category, "StartEvent", [] { WithChosen(Start); });
const DebugAction timeOut(Category, "LetEventTimeRunOut", [] {
  WithChosen([](BaseEventManager& event) {
    // One second past the end, so that comparisons with the end time see it as over.
    if (event.IsEventOnGoing()) Engine::Clock::Set(event.CurrentEventEndTime().AddSeconds(1));
  });
});
const DebugAction lastChance(Category, "ApplyLastChanceConditions", [] {
  WithChosen([](BaseEventManager& event) { event.ApplyLastChanceConditions(); });
});
const DebugAction finish(Category, "FinishCurrentEvent",
                         [] { WithChosen([](BaseEventManager& event) { event.FinishCurrentEvent(); }); });
const DebugAction clear(Category, "ClearAllSave",
                        [] { WithChosen([](BaseEventManager& event) { event.ClearAllSave(); }); });

}  // namespace
}  // namespace Game
