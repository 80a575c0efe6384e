/*
 * Checks what rewards become when their helper is still locked or switched off. Rewards go in
 * through GiveReward and are read back from the static save data. In both tests the folder is made
 * before the game and so outlives it.
 */
#include "level/core/booster_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "support/own_folder.h"

namespace Game {
namespace {

TEST(BoosterManager, TheTimeOfALockedHelperBeginsWithIt) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  const auto& helper = GlobalSaveData::AutoSeatBooster;
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::AutoSeatBooster, 30, CountType::Infinite)}, {}));
  // Accepted, but no time runs yet; the unlock below starts the 30 * 60 = 1800 seconds, give or
  // take one for the clock.
  EXPECT_EQ(helper.InfiniteSecondsLeft(), 0);
  GlobalSaveData::TryAddInfiniteMinutesOnUnlock(BoosterType::AutoSeat);
  EXPECT_NEAR(helper.InfiniteSecondsLeft(), 30 * 60, 1);
  // Hints are only ever counted.
  EXPECT_FALSE(GiveReward({ConsumableRewardData(ConsumableItemType::HintBooster, 30, CountType::Infinite)}, {}));
}

TEST(BoosterManager, ALightBulbStandsInForWhatIsSwitchedOff) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  const std::int64_t before = GlobalSaveData::HintBooster.Amount();
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = PlayerHealthRemoteConfigs::IsPlayerHealthEnabled = false;
  // Two erasers become two hints, while the half hour of health further down becomes a single one,
  // hence before + 3 in the end.
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::EraserBooster, 2)}, {}));
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), before + 2);
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::Health, 30, CountType::Infinite)}, {}));
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), before + 3);
  // Static settings outlast the test, so they are switched on again for the next.
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = PlayerHealthRemoteConfigs::IsPlayerHealthEnabled = true;
}

}  // namespace
}  // namespace Game
