/*
 * Loads sprites of places and keeps them in memory through shared pointers. `LoadAsync` hands out
 * a picture once its sprite is preloaded, and the slots keep copies, so a sprite is given back
 * with the last copy and not when a slot is emptied.
 */
#include "features/journey/journey_memory_manager.h"

#include <utility>

#include "content/addressable_manager.h"
#include "menu/menu_scenery.h"

namespace Game {
namespace {

/// Gives its reference back with the last copy.
std::shared_ptr<const Engine::Sprite> Hold(const std::string& key) {
  auto* content = AddressableManager::Instance();
  auto sprite = content && !key.empty() ? content->Loader().LoadAsset<Engine::Sprite>(key) : nullptr;
  if (!sprite) return nullptr;
  const Engine::Sprite* shown = sprite.get();
  return {shown, [sprite = std::move(sprite), key](const Engine::Sprite*) {
            // The manager is looked up again, for it may be gone by the time the last copy goes.
            if (auto* manager = AddressableManager::Instance()) manager->Cache().ReleaseAsset(key);
          }};
}

}  // namespace

Engine::Task<JourneyPicture> JourneyMemoryManager::LoadAsync(std::string itemId, std::string key) {
  JourneyPicture picture{std::move(itemId), Hold(key)};
  if (!picture) co_return picture;
  Engine::PreloadSprites({picture.sprite.get()}, UI::MenuScenery::Scale());
  const Engine::SpriteRef sprite = picture.sprite.get();
  co_await Engine::Until([sprite] { return Engine::IsPreloaded(sprite); });
  co_return picture;
}

JourneyPicture JourneyMemoryManager::Find(const std::string& itemId) const {
  for (const JourneyPicture* picture : {&primary, &animated})
    if (*picture && picture->itemId == itemId) return *picture;
  return {};
}

void JourneyMemoryManager::SetPrimary(JourneyPicture picture) {
  if (picture.itemId == primary.itemId) return;
  if (picture.itemId == animated.itemId) animated = {};
  // An older deferred picture is dropped here: with A shown, setting B defers A, and setting C
  // before the release defers B and lets go of A.
  previous = std::exchange(primary, std::move(picture));
}

}  // namespace Game
