/*
 * Holds one level that is on the device, to show its guests and preload its pictures before it is
 * played. The constructor loads it once, and both methods read from the pointer it keeps. If the
 * level wasn't there or didn't load, Guests is empty and PreloadPictures does nothing. A preview
 * doesn't catch up with a later download, so a new one has to be made then.
 */
#include "level/content/level_preview.h"

#include "content/addressable_manager.h"
#include "level/core/character_data.h"
#include "level/core/level_data.h"

namespace Game {

LevelPreview::LevelPreview(const std::string& levelId) {
  auto* content = AddressableManager::Instance();
  if (!content || !content->Downloads().IsAssetDownloaded(levelId)) return;
  level = content->Loader().LoadAsset<QuestionBasedLevelData>(levelId);
  // The cache may let go at once, since the member still holds the level. There is nothing to
  // release after a failed load.
  if (level) content->Cache().ReleaseAsset(levelId);
}

std::vector<Engine::SpriteRef> LevelPreview::Guests() const {
  std::vector<Engine::SpriteRef> guests;
  if (!level) return guests;
  for (const CharacterExport& character : level->levelExport.characters) {
    const auto* known = level->levelAddressableData.characters.Find(character.characterId);
    // Both the result of Find and the entry behind it may be null.
    if (!character.isPinnedLocation && known && *known && (*known)->characterImage)
      guests.push_back((*known)->characterImage);
  }
  return guests;
}

void LevelPreview::PreloadPictures() const {
  if (!level) return;
  const LevelAddressableData& data = level->levelAddressableData;
  const auto preload = [](Engine::SpriteRef sprite, float scale) { Engine::PreloadSprites({sprite}, scale); };
  const auto preloadItems = [&](const auto& items) {
    for (const auto& item : items)
      if (const auto* sprite = data.props.Find(item.propId)) preload(*sprite, item.scaleFactorWidth);
  };
  preloadItems(level->levelExport.props);
  preloadItems(level->levelExport.seats);
  preloadItems(level->levelExport.propsOnSeat);
  // Pinned characters belong to the scene and are drawn too, though Guests leaves them out.
  for (const CharacterExport& character : level->levelExport.characters)
    if (const auto* known = data.characters.Find(character.characterId); known && *known)
      preload((*known)->characterImage, character.scaleFactorWidth);
}

}  // namespace Game
