/*
 * Checks that shortened profile names keep whole characters, and that avatar lookups and random
 * picks give a usable picture within the limits of rarity and removal.
 */
#include <gtest/gtest.h>

#include "app/avatar_manager.h"
#include "engine/core/random.h"
#include "ui/profile/profile_name.h"

namespace UI {
namespace {

using Game::AvatarManager;
using Game::BotProfileType;

// The limit is nine UTF-16 units. "Josephin🎈" has 8 + 2 = 10, and a cut at nine would split the
// balloon, so eight remain.
TEST(ProfileName, IsCutBetweenCharacters) {
  const std::pair<const char*, const char*> cases[] = {
      {"Wilhelmina", "Wilhelmin"}, {"Josephine", "Josephine"},
      {"Josephin🎈", "Josephin"},                                     // the balloon takes two units
      {"Josephi🎈!", "Josephi🎈"},   {"Josephine\u0301", "Josephin"},  // the accent belongs to the e
  };
  for (const auto& [name, shown] : cases) EXPECT_EQ(ProfileName::Shorten(name), shown) << name;
}

// Comparing addresses shows that an unknown id gets the very entry of id 0.
TEST(AvatarManager, GivesSomePictureForEveryId) {
  EXPECT_EQ(&AvatarManager::GetAvatarConfig(12345), &AvatarManager::GetAvatarConfig(0));
  EXPECT_EQ(&AvatarManager::GetFrameConfig(-1), &AvatarManager::GetFrameConfig(0));
  for (const auto& [id, avatar] : AvatarManager::AvatarConfigs()) EXPECT_TRUE(avatar.avatarSprite) << id;
}

TEST(AvatarManager, PicksByRarityAndWithoutWhatWasRemoved) {
  Engine::Random::Shared().Seed(7);
  for (int i = 0; i < 200; ++i) {
    const float weight = AvatarManager::GetRandomAvatarConfig(BotProfileType::Rare).config->rarityWeight;
    EXPECT_TRUE(weight > 5 && weight <= 10) << weight;
  }
  // Changes the shared configs, so the rarity check has to come first.
  AvatarManager::RemoveProfileConfigs(Game::LockType::Christmas);
  for (int i = 0; i < 200; ++i)
    EXPECT_NE(AvatarManager::GetRandomAvatarConfig(BotProfileType::SpecialRare).config->lockInfo.lockType,
              Game::LockType::Christmas);
}

}  // namespace
}  // namespace UI
