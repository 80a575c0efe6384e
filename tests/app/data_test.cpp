/*
 * Holds the shipped data against the lists in the code, so that a new sound, language, item or
 * remote value can't be added by halves. Most tests walk through an enum or a file and name the
 * entry that lacks its counterpart.
 */
#include <gtest/gtest.h>

#include <boost/json/value.hpp>
#include <fstream>
#include <iterator>
#include <set>

#include "app/audio_data.h"
#include "app/character_names.h"
#include "app/chest_type.h"
#include "app/item_description.h"
#include "app/item_sprites.h"
#include "app/remote_config.h"
#include "engine/data/assets.h"
#include "engine/data/enum_type.h"
#include "engine/data/json.h"
#include "engine/data/localisation.h"

namespace Game {
namespace {

// A clip is either one file or a row of numbered ones, of which the first is enough here: "x" is
// found as x.ogg or x_1.ogg, in either folder.
bool HasSoundFile(const std::string& clip) {
  for (const char* ending : {"", "_1"})
    for (const char* folder : {"sounds/effects/", "sounds/music/"})
      if (Engine::HasAsset(folder + clip + ending + ".ogg")) return true;
  return false;
}

TEST(GameData, EverySoundHasAFile) {
  for (const auto& sound : Engine::EnumNames<AudioEnum>()) {
    // The value 0 needs neither data nor a file.
    if (sound.value == 0) continue;
    const AudioData* data = FindAudioData(sound.name);
    ASSERT_TRUE(data) << sound.name;
    EXPECT_TRUE(HasSoundFile(data->clip)) << sound.name << ": " << data->clip;
  }
  for (const char* music : {"MenuMusic", "InGameMusic"}) EXPECT_TRUE(FindAudioData(music)) << music;
}

TEST(GameData, EveryShippedRemoteValueHasItsReason) {
  // The path is relative, so the test must run in the folder that holds docs. An unread page
  // leaves the text empty, and then each key fails.
  std::ifstream page("docs/remote_values.md");
  const std::string reasons{std::istreambuf_iterator<char>(page), {}};
  const auto shipped = Engine::ParseJson(Engine::ReadAsset("data/remote_config.json").value());
  // The backticks belong to the search, so a key isn't found inside a longer one.
  for (const auto& value : shipped.value().at("values").as_object())
    EXPECT_NE(reasons.find("`" + std::string(value.key()) + "`"), std::string::npos) << value.key();
}

TEST(GameData, PlayersCanChooseEveryLanguage) {
  // Commas around both sides make whole codes match: ",pt," isn't found in ",pt-BR,".
  for (const auto& language : Engine::Languages())
    EXPECT_NE(("," + RemoteConfig::AllowedLanguageCodes + ",").find("," + language.code + ","), std::string::npos)
        << language.code << " is missing in AllowedLanguageCodes";
}

TEST(GameData, EverythingThatIsOwnedHasAPicture) {
  for (const auto& item : Engine::EnumNames<ConsumableItemType>())
    EXPECT_TRUE(ItemSprite(static_cast<ConsumableItemType>(item.value), true)) << item.name;
  for (const auto& chest : Engine::EnumNames<ChestType>())
    EXPECT_TRUE(ChestSprite(static_cast<ChestType>(chest.value), true)) << chest.name;
}

// The caller passes one set for both enums, so an event must be unique across them and not just
// within one.
template <class E>
void ExpectDescribed(std::set<DiffItemId>& events) {
  for (const auto& [name, value] : Engine::EnumNames<E>()) {
    const ItemDescription* item = DescriptionOf(static_cast<E>(value));
    // Leaves this function only; the test still goes on to the next enum.
    ASSERT_TRUE(item) << name << " has no KnownItem";
    EXPECT_NE(item->event, DiffItemId::unknown) << name;
    EXPECT_TRUE(events.insert(item->event).second) << name << " has the event of another item";
    if constexpr (std::is_same_v<E, ConsumableItemType>) {
      EXPECT_TRUE(item->amount) << name << " is kept nowhere";
    }
  }
}

TEST(GameData, EveryItemIsDescribed) {
  std::set<DiffItemId> events;
  ExpectDescribed<ConsumableItemType>(events);
  ExpectDescribed<ProgressItemType>(events);
}

TEST(GameData, ThereAreNamesEnoughForALevel) {
  EXPECT_GE(CharacterNames(true).size(), 40u);
  EXPECT_GE(CharacterNames(false).size(), 40u);
}

}  // namespace
}  // namespace Game
