#pragma once

#include <map>
#include <set>
#include <string>

#include "app/game_types.h"
#include "content/download_in_time.h"
#include "engine/core/task.h"

namespace Game {

struct QuestionBasedLevelData;

/// Which game types want a level. It may go when none is left.
class LevelTrackingService {
 public:
  void AddLevel(const std::string& id, GameBaseType type) { wanted[id].insert(type); }
  /// True when that was the last one.
  bool RemoveGameBaseType(const std::string& id, GameBaseType type);

 private:
  std::map<std::string, std::set<GameBaseType>> wanted;
};

/// Fetches levels: those that come soon in the background, one after the other, and the one that is wanted now
/// while the player waits.
class LevelDownloadService {
 public:
  ~LevelDownloadService() { background.Stop(); }

  void TryDownloadLevels(const std::set<std::string>& ids);
  Engine::Task<bool> TryDownloadAndLoadLevelAsync(std::string id, GameBaseType type, bool showLoading);
  bool TryLoadDownloadedLevel(const std::string& id);
  void ReleaseLevel(const std::string& id, GameBaseType type);

  bool IsLevelDownloaded(const std::string& id) const;
  /// It stays for whoever holds it, also when the cache lets it go.
  std::shared_ptr<const QuestionBasedLevelData> GetLoadedLevelAsset(const std::string& id) const;
  LevelTrackingService& Tracking() { return tracking; }

 private:
  Engine::Task<> DownloadLevels();

  LevelTrackingService tracking;
  std::set<std::string> waiting;
  Engine::Task<> background;
};

}  // namespace Game
