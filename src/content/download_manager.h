#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "content/content_system.h"
#include "content/operation_tracker.h"
#include "engine/core/date_time.h"

namespace Game {

struct DownloadInfo {
  std::int64_t Size = 0;
  Engine::DateTime DownloadTime;
};

/// Brings content onto the device, and knows what is there. Nothing is tried twice by itself. No answer here is an
/// exception: false means that it isn't there.
class DownloadManager {
 public:
  using Progress = ContentSystem::Progress;

  DownloadManager(ContentSystem& system, OperationTracker& tracker) : system(system), tracker(tracker) {}
  ~DownloadManager() { ClearAllDownloadCache(); }

  Engine::Event<std::string, std::int64_t> OnDownloadStarted;
  Engine::Event<std::string, float> OnDownloadProgress;
  Engine::Event<std::string> OnDownloadCompleted;
  /// Key and reason.
  Engine::Event<std::string, std::string> OnDownloadFailed;

  /// Joins a download of the key that runs already.
  Engine::Task<bool> DownloadAssetAsync(std::string key, Progress progress = {});
  /// One after the other; all are tried.
  Engine::Task<bool> DownloadAssetsAsync(std::vector<std::string> keys, Progress progress = {});
  Engine::Task<bool> DownloadAssetsByLabelAsync(std::string label, Progress progress = {});
  /// False at once when there is none.
  Engine::Task<bool> WaitForDownloadToComplete(std::string key);

  /// What is still to come; -1 when that can't be told.
  std::int64_t GetDownloadSize(const std::vector<std::string>& keys) const;
  std::int64_t GetDownloadSize(const std::string& key) const { return GetDownloadSize(std::vector{key}); }
  bool IsAssetDownloaded(const std::string& key) const { return !key.empty() && GetDownloadSize(key) == 0; }

  // The same, after a question to the server about keys that nobody knows here
  Engine::Task<std::int64_t> GetDownloadSizeAsync(std::vector<std::string> keys);
  Engine::Task<std::int64_t> GetDownloadSizeAsync(std::string key) {
    return GetDownloadSizeAsync(std::vector{std::move(key)});
  }
  /// False without any key.
  Engine::Task<bool> AreAssetsDownloadedAsync(std::vector<std::string> keys);
  Engine::Task<bool> IsAssetDownloadedAsync(std::string key) {
    return AreAssetsDownloadedAsync(std::vector{std::move(key)});
  }

  // As known in this run, without a look at the device
  bool IsAssetDownloadedSync(const std::string& key) const { return downloaded.contains(key); }
  /// False without any key.
  bool AreAssetsDownloadedSync(const std::vector<std::string>& keys) const {
    return !keys.empty() && !HasMissingDownloads(keys);
  }
  bool HasMissingDownloads(const std::vector<std::string>& keys) const {
    return !GetMissingDownloads(keys).empty();
  }
  std::vector<std::string> GetMissingDownloads(const std::vector<std::string>& keys) const;
  std::map<std::string, bool> GetAssetsDownloadStatus(const std::vector<std::string>& keys) const;
  bool IsDownloadInProgress(const std::string& key) const { return active.contains(key); }
  bool IsAssetDownloadedOrDownloading(const std::string& key) const {
    return IsAssetDownloadedSync(key) || IsDownloadInProgress(key);
  }
  int GetDownloadedAssetsCount() const { return static_cast<int>(downloaded.size()); }
  const std::set<std::string>& GetDownloadedAssets() const { return downloaded; }
  const std::map<std::string, DownloadInfo>& GetDownloadCache() const { return infos; }

  /// Whoever waits for it hears that it failed.
  void CancelDownload(const std::string& key);
  /// Deletes it from the device.
  void ClearDownloadCache(const std::string& key);
  void ClearDownloadCache(const std::vector<std::string>& keys);
  /// Ends all downloads and forgets what is known. The device keeps what it has.
  void ClearAllDownloadCache();

 private:
  Engine::Task<bool> Run(std::string key, std::int64_t size, Progress progress);

  ContentSystem& system;
  OperationTracker& tracker;
  std::map<std::string, Engine::Task<bool>> active;
  std::set<std::string> downloaded;
  std::map<std::string, DownloadInfo> infos;
};

}  // namespace Game
