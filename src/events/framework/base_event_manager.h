#pragma once

#include <algorithm>
#include <boost/describe/class.hpp>
#include <string>

#include "app/level_result.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "events/framework/event_groups.h"

namespace Game {

/// A live event. It is a component of its feature's template in assets/ui/managers, and no `IManager`: the event
/// queue finds it there and drives it, each event guarded from the others' faults. docs/events.md shows how to
/// write one.
///
/// Hooks come in this order: `SetConfigInitializations`, `OnRemoteConfigLoaded`, `Initialize`,
/// `OnNeedToCheckCanTerminateWhenAppOpen`, `OnAllEventManagersInitialized`; then levels, days and other events'
/// ends as they come. Hooks with `checkingBackup` come twice, first for the main events and then for those that may
/// take their place. Begin such a hook with `if (!ShouldCheckEvent(checkingBackup)) return;`.
class BaseEventManager : public Engine::Component, public UnlockableFeature {
 public:
  // What an event says of itself
  virtual Game::GameEventID GameEventID() const = 0;
  /// A cycle runs.
  virtual bool IsEventOnGoing() const = 0;
  /// Or has ended, and the player hasn't seen it yet: nobody else of the group may begin.
  virtual bool IsEventOnGoingOrWaitingUserToFinish() const { return IsEventOnGoing(); }
  /// UTC.
  virtual Engine::DateTime CurrentEventEndTime() const = 0;
  /// The player has done all there is in this cycle.
  virtual bool IsCurrentEventCompleted() const { return false; }
  /// Stages that are done in this cycle, where it has any; and whether today is one of its days.
  virtual int CompletedStageCount() const { return 0; }
  virtual bool IsInAllowedDate() const { return true; }
  /// Before its time was over: then another may have the rest of it. Events that can do so save it.
  virtual bool IsEventFinishedEarlyThisCycle() const { return isEventFinishedEarlyThisCycle; }

  // What an event can ask
  /// The others of its group wait for it. Nobody waits for one that is switched off.
  bool HoldsItsGroup() const { return Available() && !Locked() && IsEventOnGoingOrWaitingUserToFinish(); }
  bool IsEventCompletedForThisCycle() const;
  /// May it run now, by its group? True for an event that stands in no group.
  bool IsEventActiveInQueue();
  /// The slot that the last such question found; empty without one.
  const std::string& GameEventHashIDInGroup() const { return gameEventHashIDInGroup; }
  bool IsInitialized() const { return isInitialized; }

  // Called by the event queue
  /// The event's own remote values stand, the groups don't yet.
  virtual void SetConfigInitializations() {}
  /// Locks it while it is switched off: then nobody sees it and nothing counts, and what is saved of it waits.
  /// Overrides that let a running cycle go on to its end say so.
  virtual void OnRemoteConfigLoaded();
  /// Once in a run. Asks to be unlocked when it is locked; overrides call it.
  virtual void Initialize();
  /// The start is over: begin, or go on.
  virtual void OnAllEventManagersInitialized(bool /*checkingBackup*/) {}
  /// Another event is over: perhaps it is this one's turn.
  virtual void TryToStartEventAfterAnotherEventFinished(bool /*checkingBackup*/) {}
  /// 08:00 UTC.
  virtual void OnLiveOpsReset(bool /*checkingBackup*/) {}
  /// Local midnight.
  virtual void OnMidnight(bool /*checkingBackup*/) {}
  /// End a cycle whose time is over; at the start, and before both of the days' hooks.
  virtual void OnNeedToCheckCanTerminateWhenAppOpen() {}
  virtual void OnNeedToCheckCanTerminateEventOnResetTime() {}
  /// The event comes into a group: forget what the old calendar began.
  virtual void ResetOnChangeInEventQueue() {}

  // Levels, while it isn't locked. `CountedLevels` in counted_levels.h knows which ones matter to whom.
  virtual void OnGameplayFinishedCompletely(const LevelResultDataContainer& /*result*/) {}
  /// The last run ended inside a level that can't go on: it is lost. One that can go on does, and counts as
  /// nothing.
  virtual void OnGameIsClosedOrCrashedOnGameplay() {}

  // For the debug panel
  virtual void ApplyLastChanceConditions();
  virtual void FinishCurrentEvent();
  virtual void ClearAllSave();

  /// This cycle is over for good; the queue looks who is next.
  Engine::Event<Game::GameEventID> EventFinishedCompletely;

 protected:
  /// Overrides call it.
  void OnCreate() override;
  /// A cycle that is there.
  bool GoesOn() const override { return IsEventOnGoingOrWaitingUserToFinish(); }
  /// A list of stages that comes from outside may become shorter while the player is on it: then what they have
  /// reached of it stays as it was.
  template <class Stages>
  static void KeepReached(Stages& stages, const Stages& before, int reached) {
    const auto kept = std::min(before.size(), static_cast<std::size_t>(std::max(reached, 0)));
    if (stages.size() < kept) stages = Stages(before.begin(), before.begin() + static_cast<std::ptrdiff_t>(kept));
  }

  /// Whether it acts in this one of the two passes.
  bool ShouldCheckEvent(bool checkingBackup) const;
  void FireEventFinishedCompletely() { EventFinishedCompletely(GameEventID()); }
  virtual void SetEventFinishedEarlyThisCycle(bool to) { isEventFinishedEarlyThisCycle = to; }

 private:
  std::string gameEventHashIDInGroup;
  bool isInitialized = false, isEventFinishedEarlyThisCycle = false;
  BOOST_DESCRIBE_CLASS(BaseEventManager, (), (), (), ())
};

}  // namespace Game
