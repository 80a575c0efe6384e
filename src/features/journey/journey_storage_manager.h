#pragma once

#include <set>

#include "engine/core/task.h"
#include "features/journey/journey_items.h"

namespace Game {

/// Which pictures of places are on this device. Some ship with the game; others are fetched, a few are kept, and
/// the rest makes room again.
class JourneyStorageManager {
 public:
  JourneyStorageManager(const JourneyDefaultsSO& defaults, const JourneyItems& items)
      : defaults(defaults), items(items) {}

  /// The key of its picture; empty for a place without one.
  std::string BgKey(const std::string& id) const;
  bool IsLocalItem(const std::string& id) const;
  /// It can be shown without a connection.
  bool IsBgAvailable(const std::string& id) const;

  /// One try, for a player who waits.
  Engine::Task<bool> EnsureDownloadedAsync(std::string id);
  /// As often and as patiently as the remote values say.
  Engine::Task<bool> EnsureDownloadedWithRetryAsync(std::string id);
  /// The same for any content.
  static Engine::Task<bool> FetchWithRetry(std::string key);

  /// Fetches what is to be kept.
  Engine::Task<> PreDownloadAsync(std::set<std::string> keep);
  /// Lets go of what was fetched and isn't to be kept.
  void Cleanup(const std::set<std::string>& keep);
  /// What belonged to places that are gone or look different now.
  void ClearOrphanedBundles();

 private:
  void MarkBgCached(const std::string& id);
  void Forget(const std::string& id);

  const JourneyDefaultsSO& defaults;
  const JourneyItems& items;
};

}  // namespace Game
