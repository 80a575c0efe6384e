/*
 * Leads a component through its life: Create and End take effect once, Enable and Disable as often
 * as needed between them. Each flag is changed before its hook runs, so a hook that calls back in
 * meets the new state and doesn't run twice. Routines end with Disable, tasks with End.
 */
#include "engine/core/component.h"

#include <algorithm>
#include <typeinfo>

#include "engine/core/guard.h"
#include "engine/core/world.h"

namespace Engine {

void Component::SetEnabled(bool to) {
  if (enabled == to) return;
  enabled = to;
  // Before Create, or under an inactive object, only the wish is noted; Enable checks it later.
  if (to && created && object->IsActiveInTree())
    Enable();
  else if (!to)
    Disable();
}

void Component::Remove() { World::Current().markedComponents.push_back(this); }

void Component::Create() {
  if (created || ended) return;
  created = true;
  Guarded(typeid(*this).name(), [&] { OnCreate(); });
}

void Component::Enable() {
  if (running || ended || !enabled || !created) return;
  running = true;
  World::Current().Enlist(*this);
  Guarded(typeid(*this).name(), [&] { OnEnable(); });
}

void Component::Disable() {
  if (!running) return;
  running = false;
  StopRoutines();
  Guarded(typeid(*this).name(), [&] { OnDisable(); });
}

void Component::End() {
  if (ended) return;
  // Comes before `ended` is set, so OnDisable still precedes OnDestroy. A component that was never
  // created gets no OnDestroy.
  Disable();
  ended = true;
  if (created) Guarded(typeid(*this).name(), [&] { OnDestroy(); });
  StopRoutines();
  // The list is emptied before the tasks are stopped, so whatever a stop sets off can't disturb
  // the loop.
  for (Routine& task : std::exchange(tasks, {})) task.Stop();
  StopListening();
  EndLife();
}

namespace {

Routine Keep(std::vector<Routine>& kept, const Task<>& task) {
  // Finished routines are swept out at each new start, which keeps the list from growing.
  std::erase_if(kept, [](const Routine& r) { return !r.IsRunning(); });
  if (const auto& state = task.State()) {
    state->Disown();
    kept.emplace_back(state);
  }
  return Routine(task.State());
}

}  // namespace

Routine Component::StartRoutine(Task<> task) {
  if (!running) {
    // The task has already run to its first wait, so it must be stopped, not just left.
    task.Stop();
    return {};
  }
  return Keep(routines, task);
}

Routine Component::StartTask(Task<> task) {
  if (ended) {
    task.Stop();
    return {};
  }
  return Keep(tasks, task);
}

void Component::StopRoutines() {
  for (Routine& routine : std::exchange(routines, {})) routine.Stop();
}

void Component::OnFixedUpdate() { idleHooks |= 1u << World::FixedUpdates; }
void Component::OnUpdate() { idleHooks |= 1u << World::Updates; }
void Component::OnLateUpdate() { idleHooks |= 1u << World::LateUpdates; }

}  // namespace Engine
