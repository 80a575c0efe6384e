/*
 * Resumes waiting coroutines from linked lists and brings tasks to their end. The two frame lists
 * are run by their Resume functions, a task's own list by Finish, which both a normal end and Stop
 * reach. The timed and conditional waits are themselves tasks that look again each frame through
 * NextFrame.
 */
#include "engine/core/task.h"

#include "engine/core/guard.h"
#include "engine/core/time.h"

namespace Engine {

void Waiter::Leave() {
  if (!next) return;
  previous->next = next;
  next->previous = previous;
  previous = next = nullptr;
}

void WaitList::Add(Waiter& waiter, std::coroutine_handle<> coroutine) {
  waiter.Leave();
  waiter.coroutine = coroutine;
  waiter.previous = ends.previous;
  waiter.next = &ends;
  ends.previous->next = &waiter;
  ends.previous = &waiter;
}

void WaitList::ResumeAll() {
  if (IsEmpty()) return;
  // The waiters move to a local list, so one that waits again during the pass lands in the old
  // list and is not resumed twice.
  WaitList now;
  now.ends.next = ends.next;
  now.ends.previous = ends.previous;
  now.ends.next->previous = now.ends.previous->next = &now.ends;
  ends.previous = ends.next = &ends;
  while (!now.IsEmpty()) {
    Waiter& first = *now.ends.next;
    const auto coroutine = first.coroutine;
    // Unlinked before the resume, which may destroy the waiter.
    first.Leave();
    coroutine.resume();
  }
}

TaskState::~TaskState() { LogError(); }

void TaskState::LogError() {
  if (const auto lost = std::exchange(error, nullptr)) Guarded("task", [&] { std::rethrow_exception(lost); });
}

void TaskState::Disown() {
  disowned = true;
  if (done) LogError();
}

void TaskState::Stop() {
  if (done) return;
  // A running coroutine cannot be destroyed; the flag makes CheckedWait call Stop again at the
  // next wait.
  if (stepping && coroutine) {
    stopAsked = true;
    return;
  }
  // Destroying the frame drops the promise's share of this state, which may be the last one.
  const auto keep = shared_from_this();
  if (const auto ended = std::exchange(coroutine, nullptr)) ended.destroy();
  Finish();
}

void TaskState::Finish() {
  if (done) return;
  done = true;
  if (disowned) LogError();
  waiting.ResumeAll();
}

namespace {
// Never destroyed: tasks may wait in them when the program ends.
WaitList &nextFrame = *new WaitList, &endOfFrame = *new WaitList;
}  // namespace

void NextFrame::await_suspend(std::coroutine_handle<> coroutine) { nextFrame.Add(waiter, coroutine); }
void EndOfFrame::await_suspend(std::coroutine_handle<> coroutine) { endOfFrame.Add(waiter, coroutine); }
void ResumeNextFrameTasks() { nextFrame.ResumeAll(); }
void ResumeEndOfFrameTasks() { endOfFrame.ResumeAll(); }

Task<> Seconds(float seconds) {
  const double due = Time::Now() + seconds;
  while (Time::Now() < due) co_await NextFrame();
}

Task<> UnscaledSeconds(float seconds) {
  const double due = Time::UnscaledNow() + seconds;
  while (Time::UnscaledNow() < due) co_await NextFrame();
}

Task<> Until(std::function<bool()> condition) {
  while (!condition()) co_await NextFrame();
}

Task<> All(std::vector<Task<>> tasks) {
  // Waits in list order; an exception from one task ends the loop before later ones are awaited.
  for (const auto& task : tasks) co_await task;
}

Task<int> First(std::vector<Task<>> tasks) {
  while (true) {
    // When several have ended by the same look, the lowest index wins.
    for (std::size_t i = 0; i < tasks.size(); ++i)
      if (tasks[i].IsDone()) co_return static_cast<int>(i);
    co_await NextFrame();
  }
}

Task<bool> EndsWithin(std::shared_ptr<TaskState> task, float seconds) {
  const double due = Time::UnscaledNow() + seconds;
  // A null task counts as ended, and a task found done gives true even past the deadline.
  while (task && !task->IsDone()) {
    if (Time::UnscaledNow() >= due) co_return false;
    co_await NextFrame();
  }
  co_return true;
}

}  // namespace Engine
