#include "level/content/level_guests.h"

#include "content/addressable_manager.h"
#include "level/core/character_data.h"
#include "level/core/level_data.h"

namespace Game {

std::vector<Engine::SpriteRef> GuestsOf(const std::string& levelId) {
  auto* content = AddressableManager::Instance();
  if (!content || !content->Downloads().IsAssetDownloaded(levelId)) return {};
  const auto level = content->Loader().LoadAsset<QuestionBasedLevelData>(levelId);
  if (!level) return {};
  std::vector<Engine::SpriteRef> guests;
  for (const CharacterExport& character : level->levelExport.characters) {
    const auto* known = level->levelAddressableData.characters.Find(character.characterId);
    if (!character.isPinnedLocation && known && *known && (*known)->characterImage)
      guests.push_back((*known)->characterImage);
  }
  content->Cache().ReleaseAsset(levelId);
  return guests;
}

}  // namespace Game
