#include "engine/graphics/workers.h"

#include <SDL2/SDL_cpuinfo.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {
namespace {

/// A few threads that sleep until there is something to do; made with the first work.
class Workers {
 public:
  Workers() {
    // SDL looks once at what the processor can do; two threads that ask first at the same time leave it with
    // nothing, and then no sound can be loaded.
    SDL_HasSSE2();
    const int cores = static_cast<int>(std::thread::hardware_concurrency());
    for (int i = std::clamp(cores - 1, 0, 5); i > 0; --i) threads.emplace_back([this] { Run(); });
  }
  ~Workers() {
    {
      const std::lock_guard lock(mutex);
      ending = true;
      waiting.clear();
    }
    wake.notify_all();
    for (auto& thread : threads) thread.join();
  }

  int Count() const { return static_cast<int>(threads.size()); }
  void Add(std::function<void()> work, int times, bool first) {
    {
      const std::lock_guard lock(mutex);
      for (int i = 0; i < times; ++i) waiting.insert(first ? waiting.begin() : waiting.end(), work);
    }
    times > 1 ? wake.notify_all() : wake.notify_one();
  }

 private:
  void Run() {
    std::unique_lock lock(mutex);
    while (true) {
      wake.wait(lock, [this] { return ending || !waiting.empty(); });
      if (ending) return;
      const auto work = std::move(waiting.front());
      waiting.pop_front();
      lock.unlock();
      work();
      lock.lock();
    }
  }

  std::mutex mutex;
  std::condition_variable wake;
  std::deque<std::function<void()>> waiting;
  bool ending = false;
  std::vector<std::thread> threads;
};

Workers& TheWorkers() {
  static Workers workers;
  return workers;
}

/// Helpers may come late, when everything is done: they then find nothing left and only look at this.
struct Job {
  const std::function<void(int)>* work;
  int count;
  std::atomic<int> next = 0, done = 0;

  void Help() {
    for (int i; (i = next.fetch_add(1)) < count;) {
      (*work)(i);
      if (done.fetch_add(1) + 1 == count) done.notify_all();
    }
  }
};

}  // namespace

void DoInParallel(int count, const std::function<void(int)>& work) {
  if (count <= 0) return;
  const auto job = std::make_shared<Job>();
  job->work = &work;
  job->count = count;
  if (count > 1) {
    auto& workers = TheWorkers();
    workers.Add([job] { job->Help(); }, std::min(workers.Count(), count - 1), true);
  }
  job->Help();
  for (int done; (done = job->done.load()) < count;) job->done.wait(done);
}

void DoLater(std::function<void()> work) {
  auto& workers = TheWorkers();
  if (workers.Count() == 0) return work();
  workers.Add(std::move(work), 1, false);
}

}  // namespace Engine
