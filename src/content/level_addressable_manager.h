#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/data/ordered_map.h"

namespace Game {

struct QuestionBasedLevelData;

/// Brings the levels that are played: on the device ahead of time, and into memory before they start.
class LevelAddressableManager : public Engine::Component {
 public:
  static LevelAddressableManager* Instance() { return instance; }

  bool IsLevelDownloaded(const std::string& levelId) const;
  bool IsLevelLoaded(const std::string& levelId) const { return loaded.Contains(levelId); }
  /// None until it is loaded.
  const QuestionBasedLevelData* GetLoadedLevelAsset(const std::string& levelId) const;
  Engine::Task<bool> TryDownloadAndLoadLevel(std::string levelId, GameBaseType type, bool showLoading);
  Engine::Task<bool> TryLoadDownloadedLevelAsync(std::string levelId);
  void ReleaseLevel(const std::string& levelId, GameBaseType type);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  static inline LevelAddressableManager* instance = nullptr;
  Engine::OrderedMap<std::string, std::shared_ptr<const QuestionBasedLevelData>> loaded;
  BOOST_DESCRIBE_CLASS(LevelAddressableManager, (), (), (), ())
};

}  // namespace Game
