#include "sdk/analytics/tallybird/event_tracker.h"

#include <algorithm>
#include <atomic>

#include "engine/core/work_line.h"
#include "engine/net/network.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace SDK {
namespace {

using Cacher = std::shared_ptr<FileSystemEventCacher>;

/// A service that takes nothing is asked less and less often, but at least so often; in seconds.
constexpr float LongestPause = 300;

/// Runs `work` beside the game, after what is being written there, and gives its result.
template <class T>
Engine::Task<T> Beside(std::function<T()> work) {
  struct Work {
    std::function<T()> work;
    T result{};
    std::atomic<bool> isDone = false;
  };
  const auto task = std::make_shared<Work>(std::move(work));
  // Through the line of the writes, which must not wait for something so slow itself.
  Engine::WorkLine::Writes().Add([task] {
    Engine::WorkLine::Slow().Add([task] {
      task->result = task->work();
      task->isDone = true;
    });
  });
  co_await Engine::Until([isDone = &task->isDone] { return isDone->load(); });
  co_return std::move(task->result);
}

Engine::Task<std::vector<std::string>> GetFiles(const Cacher& cacher, bool withCurrent) {
  return Beside<std::vector<std::string>>([cacher, withCurrent] { return cacher->GetFiles(withCurrent); });
}
Engine::Task<std::vector<CachedEvent>> GetEvents(const Cacher& cacher, const std::string& file) {
  return Beside<std::vector<CachedEvent>>([cacher, file] { return cacher->GetEvents(file); });
}
Engine::Task<bool> KeepFailed(const Cacher& cacher, const std::string& file,
                              const std::vector<CachedEvent>& failed) {
  return Beside<bool>([cacher, file, failed] {
    cacher->OnTrackResult(file, failed);
    return true;
  });
}

}  // namespace

bool HasPlayerDeclined() {
  const auto* consent = MarketingSDK::DataCollectionManager();
  return consent && !(consent->IsDataSharable() && consent->CMPConsentResult().DataSharable());
}

bool MaySendEvents() {
  const auto* consent = MarketingSDK::DataCollectionManager();
  return consent && consent->IsConsentCheckFinished() && !HasPlayerDeclined() && Engine::Network::IsReachable();
}

AmazonEventTracker::AmazonEventTracker(std::shared_ptr<FileSystemEventCacher> cacher, Transport& transport,
                                       float secondsBetween)
    : cacher(std::move(cacher)), transport(transport), flushing(FlushEvents(secondsBetween).State()) {}

Engine::Task<> AmazonEventTracker::FlushEvents(float secondsBetween) {
  // While the service is down, events gather in full files: there is room for only so many.
  bool isReached = true;
  float pause = secondsBetween;
  while (true) {
    co_await Engine::Until(&MaySendEvents);
    const auto files = co_await GetFiles(cacher, isReached);
    isReached = files.empty();
    for (const std::string& file : files)
      if (MaySendEvents()) isReached |= co_await SendFile(file);
    pause = isReached ? secondsBetween : std::min(pause * 2, LongestPause);
    co_await Engine::UnscaledSeconds(pause);
  }
}

Engine::Task<bool> AmazonEventTracker::SendFile(std::string file) {
  const auto events = co_await GetEvents(cacher, file);
  if (events.empty()) co_return true;
  const auto failed = co_await transport.SendBatchedEvents(events);
  if (!failed || failed->size() == events.size()) co_return false;
  co_await KeepFailed(cacher, file, *failed);
  co_return true;
}

}  // namespace SDK
