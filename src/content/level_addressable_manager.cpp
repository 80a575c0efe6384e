/*
 * Reads levels from the game's assets into memory and keeps them until they are released.
 * TryDownloadAndLoadLevel only passes on to TryLoadDownloadedLevelAsync, so a level that isn't
 * among the assets gives false.
 */
#include "content/level_addressable_manager.h"

#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "level/core/level_data.h"

namespace Game {

COMPONENT(LevelAddressableManager)

void LevelAddressableManager::OnCreate() { instance = this; }
void LevelAddressableManager::OnDestroy() {
  // A newer instance may have registered itself since, and has to stay.
  if (instance == this) instance = nullptr;
}

bool LevelAddressableManager::IsLevelDownloaded(const std::string& id) const {
  return Engine::HasAsset("levels/" + id + ".json");
}

// The pointer is borrowed from loaded, so don't keep it beyond ReleaseLevel.
const QuestionBasedLevelData* LevelAddressableManager::GetLoadedLevelAsset(const std::string& id) const {
  const auto* level = loaded.Find(id);
  return level ? level->get() : nullptr;
}

Engine::Task<bool> LevelAddressableManager::TryDownloadAndLoadLevel(std::string id, GameBaseType, bool) {
  const bool there = co_await TryLoadDownloadedLevelAsync(id);
  co_return there;
}

Engine::Task<bool> LevelAddressableManager::TryLoadDownloadedLevelAsync(std::string id) {
  if (IsLevelLoaded(id)) co_return true;
  const auto text = Engine::ReadAsset("levels/" + id + ".json");
  const auto level = text ? ReadLevelData(*text) : nullptr;
  // Nothing is stored on failure, so a later call reads the file again.
  if (!level) co_return false;
  loaded.Set(id, level);
  co_return true;
}

void LevelAddressableManager::ReleaseLevel(const std::string& id, GameBaseType) { loaded.Erase(id); }

}  // namespace Game
