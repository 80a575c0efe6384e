#include <gtest/gtest.h>

#include "app/audio_data.h"
#include "app/character_names.h"
#include "app/item_sprites.h"
#include "engine/data/assets.h"
#include "engine/data/enum_type.h"

namespace Game {
namespace {

bool HasSoundFile(const std::string& clip) {
  for (const char* ending : {"", "_1"})
    for (const char* folder : {"sounds/effects/", "sounds/music/"})
      if (Engine::HasAsset(folder + clip + ending + ".ogg")) return true;
  return false;
}

TEST(GameData, EverySoundHasAFile) {
  for (const auto& sound : Engine::EnumNames<AudioEnum>()) {
    if (sound.value == 0) continue;
    const AudioData* data = FindAudioData(sound.name);
    ASSERT_TRUE(data) << sound.name;
    EXPECT_TRUE(HasSoundFile(data->clip)) << sound.name << ": " << data->clip;
  }
  for (const char* music : {"MenuMusic", "InGameMusic"}) EXPECT_TRUE(FindAudioData(music)) << music;
}

TEST(GameData, EverythingThatIsOwnedHasAPicture) {
  for (const auto& item : Engine::EnumNames<ConsumableItemType>())
    EXPECT_TRUE(ItemSprite(static_cast<ConsumableItemType>(item.value), true)) << item.name;
  for (const auto& chest : Engine::EnumNames<ChestType>())
    EXPECT_TRUE(ChestSprite(static_cast<ChestType>(chest.value), true)) << chest.name;
}

TEST(GameData, ThereAreNamesEnoughForALevel) {
  EXPECT_GE(CharacterNames(true).size(), 40u);
  EXPECT_GE(CharacterNames(false).size(), 40u);
}

}  // namespace
}  // namespace Game
