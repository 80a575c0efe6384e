/*
 * Runs downloads through ContentSystem, one task for each key, and reports them to the events and
 * the tracker. DownloadAssetAsync puts a waiting task into active, where later callers join it;
 * Run does the work and takes the key out again. downloaded and infos hold what was noted in this
 * run, while sizes are asked of the system each time.
 */
#include "content/download_manager.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/time_manager.h"
#include "engine/net/network.h"

namespace Game {
namespace {

void Report(const DownloadManager::Progress& progress, float value) {
  if (progress) progress(value);
}

}  // namespace

Engine::Task<bool> DownloadManager::DownloadAssetAsync(std::string key, Progress progress) {
  if (key.empty()) co_return false;
  if (!active.contains(key)) {
    const std::int64_t size = GetDownloadSize(key);  // the device may have lost what it had
    // Only 0 means that all is there. An unknown key gives -1 and goes on to Run, where
    // ContentSystem::Download asks the server about it.
    if (size == 0) {
      downloaded.insert(key);
      Report(progress, 1);
      co_return true;
    }
    if (!Engine::Network::IsReachable()) {
      OnDownloadFailed(key, "No internet connection");
      co_return false;
    }
    const Engine::Task<bool> started = Run(key, size, progress);
    // A Run that ended without waiting has erased its key already; storing it now would leave the
    // key in active for good.
    if (started.IsDone()) co_return started.Result().value_or(false);
    active[key] = started;
  }
  // A copy, since Run or CancelDownload erases the map's entry during the wait.
  const Engine::Task<bool> running = active[key];
  const bool success = co_await running;
  // Reported after a failure too, so only the result tells success. A caller who joined hears
  // nothing before this, as Run has the first caller's progress.
  Report(progress, 1);
  co_return success;
}

Engine::Task<bool> DownloadManager::Run(std::string key, std::int64_t size, Progress progress) {
  tracker.Track(key, OperationType::Download, [this, key] { CancelDownload(key); });
  OnDownloadStarted(key, size);
  const auto tell = [this, key, progress](float part) {
    Report(progress, part);
    tracker.SetProgress(key, OperationType::Download, part);
    OnDownloadProgress(key, part);
  };
  const std::string error = co_await system.Download(key, tell);
  // Erased before the events, so that a handler that starts the key again doesn't join this
  // finished task.
  active.erase(key);
  tracker.Complete(key, OperationType::Download, error.empty());
  if (!error.empty()) {
    AppLog::Error("Failed to download: " + key + ", " + error, "DownloadAssetAsync");
    OnDownloadFailed(key, error);
    co_return false;
  }
  downloaded.insert(key);
  infos[key] = {size, TimeManager::GetSystemTime()};
  OnDownloadCompleted(key);
  co_return true;
}

Engine::Task<bool> DownloadManager::DownloadAssetsAsync(std::vector<std::string> keys, Progress progress) {
  std::vector<std::string> wanted;
  // Leaves out keys that are noted as downloaded or still running, so true says nothing about how
  // the running ones end.
  for (const std::string& key : GetMissingDownloads(keys))
    if (!active.contains(key)) wanted.push_back(key);
  bool allSuccessful = true;
  for (std::size_t i = 0; i < wanted.size(); ++i) {
    const bool success = co_await DownloadAssetAsync(wanted[i]);
    allSuccessful &= success;
    // Counts keys, not bytes: the first of four gives 0.25, whatever its size and even if it
    // failed.
    Report(progress, static_cast<float>(i + 1) / static_cast<float>(wanted.size()));
  }
  if (wanted.empty()) Report(progress, 1);
  co_return allSuccessful;
}

Engine::Task<bool> DownloadManager::DownloadAssetsByLabelAsync(std::string label, Progress progress) {
  const std::vector<std::string> keys = label.empty() ? std::vector<std::string>() : system.KeysOf(label);
  if (keys.empty()) co_return false;
  const bool success = co_await DownloadAssetsAsync(keys, progress);
  co_return success;
}

Engine::Task<std::int64_t> DownloadManager::GetDownloadSizeAsync(std::vector<std::string> keys) {
  const auto isUnknown = [this](const std::string& key) { return !system.Find(key); };
  // One question is enough for all unknown keys, since the answer is a whole catalogue.
  if (std::any_of(keys.begin(), keys.end(), isUnknown)) co_await system.AskForUnknown();
  co_return GetDownloadSize(keys);
}

Engine::Task<bool> DownloadManager::AreAssetsDownloadedAsync(std::vector<std::string> keys) {
  if (keys.empty()) co_return false;
  const std::int64_t size = co_await GetDownloadSizeAsync(std::move(keys));
  co_return size == 0;
}

Engine::Task<bool> DownloadManager::WaitForDownloadToComplete(std::string key) {
  const auto running = active.find(key);
  if (running == active.end()) co_return false;
  const Engine::Task<bool> download = running->second;
  const bool success = co_await download;
  co_return success;
}

std::int64_t DownloadManager::GetDownloadSize(const std::vector<std::string>& keys) const {
  std::int64_t all = 0;
  for (const std::string& key : keys) {
    const auto size = system.DownloadSize(key);
    // One unknown key makes the whole answer -1 rather than a partial sum, so a test for 0 can't
    // pass by mistake.
    if (!size) return -1;
    all += *size;
  }
  return all;
}

std::vector<std::string> DownloadManager::GetMissingDownloads(const std::vector<std::string>& keys) const {
  std::vector<std::string> missing;
  for (const std::string& key : keys)
    if (!downloaded.contains(key)) missing.push_back(key);
  return missing;
}

std::map<std::string, bool> DownloadManager::GetAssetsDownloadStatus(const std::vector<std::string>& keys) const {
  std::map<std::string, bool> status;
  for (const std::string& key : keys) status[key] = IsAssetDownloadedSync(key);
  return status;
}

void DownloadManager::CancelDownload(const std::string& key) {
  const auto running = active.find(key);
  if (running == active.end()) return;
  // The copy keeps the task in reach after the erase. With the key gone first, a cancel action
  // that calls back here finds nothing and returns.
  Engine::Task<bool> download = running->second;
  active.erase(running);
  tracker.CancelOperations(key);
  download.Stop();
}

void DownloadManager::ClearDownloadCache(const std::string& key) {
  if (key.empty()) return AppLog::Error("Asset key is null or empty", "ClearDownloadCache");
  // May leave shipped or shared files in place, but the notes go in any case; the next download
  // then finds size 0 and notes the key again.
  system.Clear(key);
  infos.erase(key);
  downloaded.erase(key);
}

void DownloadManager::ClearDownloadCache(const std::vector<std::string>& keys) {
  for (const std::string& key : keys) ClearDownloadCache(key);
}

// Each round takes the first key anew, as CancelDownload erases from active. The key is copied
// because its entry is destroyed on the way.
void DownloadManager::ClearAllDownloadCache() {
  while (!active.empty()) CancelDownload(std::string(active.begin()->first));
  infos.clear();
  downloaded.clear();
}

}  // namespace Game
