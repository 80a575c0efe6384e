/*
 * Looks into a level on the device without starting it, either to collect the pictures of its
 * guests or to have its pictures drawn ahead. Read loads the level, hands it to a function and
 * releases it again. If the level can't be had, that function isn't called, so the callers need no
 * checks of their own.
 */
#include "level/content/level_guests.h"

#include <functional>

#include "content/addressable_manager.h"
#include "level/core/character_data.h"
#include "level/core/level_data.h"

namespace Game {

namespace {

/// Nothing happens while it isn't on the device.
void Read(const std::string& levelId, const std::function<void(const QuestionBasedLevelData&)>& read) {
  auto* content = AddressableManager::Instance();
  if (!content || !content->Downloads().IsAssetDownloaded(levelId)) return;
  const auto level = content->Loader().LoadAsset<QuestionBasedLevelData>(levelId);
  if (!level) return;
  // The reference is good for the length of this call. Whatever is needed later has to be copied
  // out, as GuestsOf does.
  read(*level);
  content->Cache().ReleaseAsset(levelId);
}

std::vector<Engine::SpriteRef> GuestsIn(const QuestionBasedLevelData& level) {
  std::vector<Engine::SpriteRef> guests;
  for (const CharacterExport& character : level.levelExport.characters) {
    const auto* known = level.levelAddressableData.characters.Find(character.characterId);
    // Find may give null, and so may the entry it points to. Of three characters, one pinned and
    // one without an image, only the third gets into the list.
    if (!character.isPinnedLocation && known && *known && (*known)->characterImage)
      guests.push_back((*known)->characterImage);
  }
  return guests;
}

}  // namespace

std::vector<Engine::SpriteRef> GuestsOf(const std::string& levelId) {
  std::vector<Engine::SpriteRef> guests;
  Read(levelId, [&](const QuestionBasedLevelData& level) { guests = GuestsIn(level); });
  return guests;
}

void PreloadLevelPictures(const std::string& levelId) {
  Read(levelId, [](const QuestionBasedLevelData& level) {
    const LevelAddressableData& data = level.levelAddressableData;
    const auto preload = [](Engine::SpriteRef sprite, float scale) { Engine::PreloadSprites({sprite}, scale); };
    const auto preloadItems = [&](const auto& items) {
      // An id without a sprite is passed over. A prop that stands twice at different widths is
      // asked for once at each scale.
      for (const auto& item : items)
        if (const auto* sprite = data.props.Find(item.propId)) preload(*sprite, item.scaleFactorWidth);
    };
    preloadItems(level.levelExport.props);
    preloadItems(level.levelExport.seats);
    preloadItems(level.levelExport.propsOnSeat);
    // Pinned characters are drawn as well, though GuestsIn leaves them out.
    for (const CharacterExport& character : level.levelExport.characters)
      if (const auto* known = data.characters.Find(character.characterId); known && *known)
        preload((*known)->characterImage, character.scaleFactorWidth);
  });
}

}  // namespace Game
