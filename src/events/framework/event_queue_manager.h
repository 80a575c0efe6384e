#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/app_manager.h"
#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/data/data_asset.h"
#include "events/framework/base_event_manager.h"

namespace Game {

// The end of each of its passes.
struct EventQueueRemoteConfigLoaded : Engine::Signal<> {};
struct EventQueueInitialized : Engine::Signal<> {};
struct EventQueueOnMidnight : Engine::Signal<> {};
struct EventQueueOnLiveOpReset : Engine::Signal<> {};

/// Drives all live events, one after the other: what fails in one is logged and never reaches the next. It knows
/// every `BaseEventManager` below the application, those named in `order` first, and keeps the groups that are
/// played.
class EventQueueManager : public Engine::Component, public IManager {
 public:
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

  /// None when the game has no such event. Also for a kind of events, such as the ticket games.
  template <class T>
  static T* GetEventManager() {
    return AppManager::GetManager<T>();
  }
  /// None when the game has no such event.
  BaseEventManager* Find(GameEventID event) const;

  struct Answer {
    bool isActive = false;
    /// The slot that it may run in; empty without one.
    std::string eventHashId;
  };
  /// May it run then? A main event waits until the backup of before is over; a backup runs when its main event is
  /// finished early with enough time left, or can't be played.
  Answer IsEventActive(GameEventID event, Engine::DateTime utc) const;
  /// What the event's group has on that day.
  ActiveEvents GetActiveEventForGroup(GameEventID event, Engine::DateTime utc) const;
  bool IsEventInAnyGroup(GameEventID event) const;
  /// A group that is configured lists it, and may not be played yet.
  bool IsEventPlanningToGotIntoGroup(GameEventID event) const;
  /// In days; a week without a group.
  int GetPeriodOfTheGroup(GameEventID event) const;

 private:
  void Collect();
  void ForEach(const char* hook, const std::function<void(BaseEventManager&)>& call) const;
  /// First the main events, then those that may take their place.
  void ForEachTwice(void (BaseEventManager::*hook)(bool), const char* name) const;
  void OnNewDay(void (BaseEventManager::*hook)(bool), const char* name);
  void OnEventFinishedCompletely();
  bool DoesAnotherRun(const EventGroupInfo& group, GameEventID event) const;
  bool HasGivenWay(GameEventID mainEvent) const;

  const EventQueueDefaultsSO* eventQueueDefaultsSo = nullptr;
  std::vector<GameEventID> order;
  std::vector<Engine::Ref<BaseEventManager>> eventManagers;
  BOOST_DESCRIBE_CLASS(EventQueueManager, (), (), (), (eventQueueDefaultsSo, order))
};

}  // namespace Game
