/*
 * Turns the level ids that the callback still names into asset keys with one shared prefix, and
 * calls the content ready when nothing under those keys is left to download. LoadLevel builds its
 * key the same way, so both ask for the same assets.
 */
#include "features/clue_hunt/clue_hunt_addressable_manager.h"

#include <algorithm>

namespace Game {
namespace {

std::string KeyOf(const std::string& level) { return "ClueHunt_" + level; }

}  // namespace

std::vector<std::string> ClueHuntAddressableManager::Keys() const {
  std::vector<std::string> keys = remainingLevels();
  std::transform(keys.begin(), keys.end(), keys.begin(), &KeyOf);
  return keys;
}

bool ClueHuntAddressableManager::IsContentReady() const {
  auto* content = AddressableManager::Instance();
  return content && content->Downloads().GetDownloadSize(Keys()) == 0;
}

std::shared_ptr<const ClueHuntLevelData> ClueHuntAddressableManager::LoadLevel(const std::string& id) {
  auto* content = AddressableManager::Instance();
  if (!content) return nullptr;
  auto level = content->Loader().LoadAsset<ClueHuntLevelData>(KeyOf(id));
  // Whoever plays it holds it.
  if (level) content->Cache().ReleaseAsset(KeyOf(id));
  return level;
}

}  // namespace Game
