/*
 * Restores a save text that holds just an unlocked flag and a streak of 10, after a normal load,
 * and expects that streak in the static save data.
 */
#include <gtest/gtest.h>

#include "level/extra_life/extra_life_event_manager.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

/// As the first versions saved it.
TEST(ExtraLife, ComesAlongFromADeviceWithAnOlderVersion) {
  const Engine::OwnFolder folder;
  SDK::SaveManager::Load();
  ASSERT_TRUE(SDK::SaveManager::Restore(R"({"ExtraLifeEventSaveData":{"Unlocked":true,"currentStreak":10}})"));
  EXPECT_EQ(ExtraLifeEventSaveData::currentStreak, 10);
}

}  // namespace
}  // namespace Game
