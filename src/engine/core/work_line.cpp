#include "engine/core/work_line.h"

#include <pthread.h>

#include <atomic>
#include <deque>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/guard.h"

namespace Engine {
namespace {

std::vector<WorkLine*>& AllLines() {
  static auto* all = new std::vector<WorkLine*>;
  return *all;
}

}  // namespace

/// Never deleted: its thread sleeps until the program ends. The lock is held for so short a time that a frame
/// rather spins than sleeps.
struct WorkLine::State {
  std::atomic_flag isLocked;
  std::deque<std::function<void()>> waiting;
  std::atomic<int> unfinished = 0;
  std::atomic<bool> hasThread = false;

  void Put(std::function<void()> work) {
    while (isLocked.test_and_set(std::memory_order_acquire)) std::this_thread::yield();
    waiting.push_back(std::move(work));
    isLocked.clear(std::memory_order_release);
    if (unfinished.fetch_add(1) == 0) unfinished.notify_all();
  }
  std::function<void()> Take() {
    while (isLocked.test_and_set(std::memory_order_acquire)) std::this_thread::yield();
    std::function<void()> work = std::move(waiting.front());
    waiting.pop_front();
    isLocked.clear(std::memory_order_release);
    return work;
  }
  void Run() {
    while (true) {
      unfinished.wait(0);
      Guarded("work beside the game", Take());
      if (unfinished.fetch_sub(1) == 1) unfinished.notify_all();
    }
  }
};

WorkLine::WorkLine() : state(new State) {
  // A process that splits off has only the thread that asked for it.
  static const int registered = ::pthread_atfork(
      [] {
        for (WorkLine* line : AllLines()) line->Finish();
      },
      nullptr, &WorkLine::BeginAnewInChild);
  (void)registered;
  AllLines().push_back(this);
}

void WorkLine::BeginAnewInChild() {
  for (WorkLine* line : AllLines()) line->state = new State;
}

void WorkLine::Add(std::function<void()> work) {
  if (!state->hasThread.exchange(true)) std::thread([state = state] { state->Run(); }).detach();
  state->Put(std::move(work));
}

void WorkLine::Finish() {
  for (int left; (left = state->unfinished) > 0;) state->unfinished.wait(left);
}

WorkLine& WorkLine::Writes() {
  static auto* writes = new WorkLine;
  return *writes;
}

WorkLine& WorkLine::Slow() {
  static auto* slow = new WorkLine;
  return *slow;
}

}  // namespace Engine
