#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>
#include <vector>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "level/content/level_download_service.h"
#include "level/content/level_handlers.h"

namespace Game {

/// Sees to it that the levels which the player will need are on the device, and the one that is played in memory.
class LevelAddressableManager : public Engine::Component, public IManager {
 public:
  static LevelAddressableManager* Instance() { return instance; }

  bool IsLevelDownloaded(const std::string& id) const { return service.IsLevelDownloaded(id); }
  bool IsLevelLoaded(const std::string& id) const { return GetLoadedLevelAsset(id) != nullptr; }
  /// None until it is loaded.
  std::shared_ptr<const QuestionBasedLevelData> GetLoadedLevelAsset(const std::string& id) const {
    return service.GetLoadedLevelAsset(id);
  }
  Engine::Task<bool> TryDownloadAndLoadLevel(std::string id, GameBaseType type, bool showLoading) {
    return service.TryDownloadAndLoadLevelAsync(std::move(id), type, showLoading);
  }
  bool TryLoadDownloadedLevel(const std::string& id) { return service.TryLoadDownloadedLevel(id); }
  void ReleaseLevel(const std::string& id, GameBaseType type) { service.ReleaseLevel(id, type); }

  /// The player is beyond the first levels, for which little is fetched ahead.
  static bool CanRequestInitialDownload();

  int Priority() const override { return 25; }
  void Initialize() override;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  Engine::Task<> InitializeAsync();
  void Request(const ALevelHandler& handler);
  void DownloadAllRequiredLevels();
  void OnProgressEarnedGiven();

  static inline LevelAddressableManager* instance = nullptr;
  LevelDownloadService service;
  std::vector<std::unique_ptr<ALevelHandler>> handlers;
  bool initialized = false;
  BOOST_DESCRIBE_CLASS(LevelAddressableManager, (), (), (), ())
};

}  // namespace Game
