#include "level/core/booster_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/rewards.h"
#include "support/own_folder.h"

namespace Game {
namespace {

TEST(BoosterManager, TheTimeOfALockedHelperBeginsWithIt) {
  const Engine::OwnFolder folder;
  const PlayedGame game;
  const auto& helper = GlobalSaveData::AutoSeatBooster;
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::AutoSeatBooster, 30, CountType::Infinite)}, {}));
  EXPECT_EQ(helper.InfiniteSecondsLeft(), 0);
  GlobalSaveData::TryAddInfiniteMinutesOnUnlock(BoosterType::AutoSeat);
  EXPECT_NEAR(helper.InfiniteSecondsLeft(), 30 * 60, 1);
  // Hints are only ever counted.
  EXPECT_FALSE(GiveReward({ConsumableRewardData(ConsumableItemType::HintBooster, 30, CountType::Infinite)}, {}));
}

}  // namespace
}  // namespace Game
