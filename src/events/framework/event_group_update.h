#pragma once

#include <functional>

#include "events/framework/event_groups.h"

namespace Game {

class BaseEventManager;
class EventQueueManager;

/// Brings the groups that are played in line with those that are configured. A group changes only while none of its
/// events runs; an event that moves from group to group leaves the old one as soon as it doesn't run there.
class EventGroupUpdate {
 public:
  explicit EventGroupUpdate(const EventQueueManager& queue) : queue(queue) {}
  void Run();

 private:
  using Condition = std::function<bool(GameEventID)>;

  void Renew(EventGroupInfo& played, const EventGroupInfo& configured);
  void Add(const EventGroupInfo& configured);
  /// Takes out what fits and doesn't run, and the backups of what is gone.
  void RemoveIdle(EventGroupInfo& played, const Condition& fits) const;
  void RemoveFromOthers(const EventGroupInfo& configured) const;
  void Reset(const EventInfoDictionary& events, const EventInfoDictionary* knownBefore) const;
  bool Runs(GameEventID event) const;
  bool AnyRuns(const EventGroupInfo& group) const;

  const EventQueueManager& queue;
};

}  // namespace Game
