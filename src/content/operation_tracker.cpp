/*
 * Keeps a list of running operations, told apart by key and type together, and raises events as
 * they start, advance and end. An operation enters with Track, may report progress, and leaves
 * through Complete, which feeds the totals, or through a cancel, which doesn't. The queries read
 * the same list and totals.
 */
#include "content/operation_tracker.h"

#include <algorithm>

#include "engine/core/time.h"

namespace Game {

std::vector<OperationTracker::Operation>::iterator OperationTracker::Find(const std::string& key,
                                                                          OperationType type) {
  return std::find_if(active.begin(), active.end(), [&](const auto& o) { return o.Type == type && o.Key == key; });
}

void OperationTracker::Track(const std::string& key, OperationType type, std::function<void()> cancel) {
  // A second start with the same key and type replaces the first: progress and start time begin
  // anew, and the older cancel callback is dropped without being called.
  if (const auto older = Find(key, type); older != active.end()) active.erase(older);
  active.push_back({{key, type, 0, Engine::Time::UnscaledNow()}, std::move(cancel)});
  OnOperationStarted(key, type);
}

void OperationTracker::SetProgress(const std::string& key, OperationType type, float progress) {
  const auto operation = Find(key, type);
  if (operation == active.end()) return;
  operation->Progress = progress;
  OnOperationProgress(key, type, progress);
}

void OperationTracker::Complete(const std::string& key, OperationType type, bool success) {
  const auto operation = Find(key, type);
  // An operation that was cancelled or has already ended isn't found, so a late report changes no
  // total and raises no event.
  if (operation == active.end()) return;
  if (success) {
    ++completed;
    completedSeconds += Engine::Time::UnscaledNow() - operation->StartTime;
  } else {
    ++failed;
  }
  // Erased before the event, so a listener that asks finds it gone, and one that tracks something
  // new can't invalidate the iterator still in use.
  active.erase(operation);
  OnOperationCompleted(key, type, success);
}

void OperationTracker::CancelOperations(const std::string& key) {
  const auto others =
      std::stable_partition(active.begin(), active.end(), [&](const auto& o) { return o.Key != key; });
  // The cancelled ones are moved out of the list before their callbacks run. A callback may
  // therefore call Complete or Track without disturbing the loop, and a Complete for its own
  // operation finds nothing to count.
  const std::vector<Operation> cancelled(std::make_move_iterator(others), std::make_move_iterator(active.end()));
  active.erase(others, active.end());
  for (const Operation& operation : cancelled)
    if (operation.cancel) operation.cancel();
}

// The key is copied because the entry that owns it is moved and erased while CancelOperations
// still compares with it.
void OperationTracker::CancelAllOperations() {
  while (!active.empty()) CancelOperations(std::string(active.front().Key));
}

std::map<std::string, std::vector<TrackedOperation>> OperationTracker::GetActiveOperations() const {
  std::map<std::string, std::vector<TrackedOperation>> operations;
  // Only the TrackedOperation part is copied; the cancel callback stays here.
  for (const Operation& operation : active) operations[operation.Key].push_back(operation);
  return operations;
}

bool OperationTracker::IsOperationTracked(const std::string& key, OperationType type) const {
  // Find has no const form; the cast is harmless here as nothing is changed through the iterator.
  return const_cast<OperationTracker*>(this)->Find(key, type) != active.end();
}

float OperationTracker::GetOperationProgress(const std::string& key, OperationType type) const {
  const auto operation = const_cast<OperationTracker*>(this)->Find(key, type);
  return operation == active.end() ? 0 : operation->Progress;
}

OperationStats OperationTracker::GetOperationStats() const {
  const auto count = [&](OperationType type) {
    return static_cast<int>(
        std::count_if(active.begin(), active.end(), [&](const auto& o) { return o.Type == type; }));
  };
  // The average covers successes only: two that took 2 and 4 seconds give 3, whatever failed in
  // between. Without a success it is 0, which also avoids dividing by zero.
  return {count(OperationType::Loading),
          count(OperationType::Download),
          count(OperationType::Preload),
          completed,
          failed,
          completed ? static_cast<float>(completedSeconds / completed) : 0};
}

}  // namespace Game
