#include "engine/core/work_line.h"

#include <pthread.h>

#include <condition_variable>
#include <deque>
#include <mutex>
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

/// Never deleted: its thread sleeps until the program ends.
struct WorkLine::State {
  std::mutex mutex;
  std::condition_variable wake, finished;
  std::deque<std::function<void()>> waiting;
  bool isBusy = false, hasThread = false;

  void Run() {
    std::unique_lock lock(mutex);
    while (true) {
      wake.wait(lock, [this] { return !waiting.empty(); });
      auto work = std::move(waiting.front());
      waiting.pop_front();
      isBusy = true;
      lock.unlock();
      Guarded("work beside the game", work);
      work = nullptr;
      lock.lock();
      isBusy = false;
      if (waiting.empty()) finished.notify_all();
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
  const std::lock_guard lock(state->mutex);
  if (!std::exchange(state->hasThread, true)) std::thread([state = state] { state->Run(); }).detach();
  state->waiting.push_back(std::move(work));
  state->wake.notify_one();
}

void WorkLine::Finish() {
  std::unique_lock lock(state->mutex);
  state->finished.wait(lock, [this] { return state->waiting.empty() && !state->isBusy; });
}

WorkLine& WorkLine::Writes() {
  static auto* writes = new WorkLine;
  return *writes;
}

}  // namespace Engine
