/*
 * Checks the two ways to a multiplier booster, which exclude each other. While
 * PreLevelPopupIsActive is set, the booster follows the count of wins in a row and timed rewards
 * are refused; otherwise it is a timed reward that runs out by the clock. Start loads the
 * configuration before it initializes the manager, so a test sets the flag first.
 */
#include "economy/multiplier_booster_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/pre_level_popup_remote_configs.h"

namespace Game {
namespace {

using Booster = MultiplierBoosterManager;
using Gift = PreLevelPopupRemoteConfigs;
const RewardSignalMeta HalfAnHour(ConsumableRewardData(ConsumableItemType::MultiplierBooster, 30,
                                                       CountType::Infinite));

struct MultiplierBooster : testing::Test {
  RunningGame game;
  // Needs the running game above it, which is built first.
  Booster& booster = *AppManager::GetManager<Booster>();
  std::string changes;
  Engine::Owner listener;

  void Start() {
    booster.OnRemoteConfigLoaded();
    booster.Initialize();
    listener.Listen(booster.OnMultiplierBoosterActiveChanged, [this](bool before, bool now) {
      // A bool prints as 0 or 1, so "01 " is a booster that began and "10 " one that ended.
      changes += std::to_string(before) + std::to_string(now) + " ";
    });
  }
  // The flag is static and would otherwise stay switched off for the tests that follow.
  ~MultiplierBooster() override { Gift::PreLevelPopupIsActive = true; }
};

TEST_F(MultiplierBooster, IsTheGiftForARowOfWins) {
  Start();
  EXPECT_FALSE(GiveReward(HalfAnHour, {}));
  const auto finish = [](bool won, int wins) {
    // Read before the count changes, because the signal carries the state from before this level's
    // end.
    const bool was = Booster::IsMultiplierBoosterActive();
    GlobalSaveData::Set(GlobalSaveData::WinStreakCountForGift, wins);
    Engine::Dispatch<UpdateWinStreakCountForGift>(won, was);
  };
  finish(true, 4);
  EXPECT_FALSE(Booster::IsMultiplierBoosterActive());
  // Four wins were not enough; the fifth switches it on.
  finish(true, 5);
  EXPECT_TRUE(Booster::IsMultiplierBoosterActive());
  // It counts for levels that began with it.
  EXPECT_EQ(Booster::GetCurrentMultiplierBoosterAmount(), 1);
  GlobalSaveData::MultiplierBooster.SetGameplayStartedWithMultiplier(true);
  EXPECT_EQ(Booster::GetCurrentMultiplierBoosterAmount(), 2);
  // A lost level takes the booster away and the amount is 1 again, although the level had begun
  // with it.
  finish(false, 0);
  EXPECT_EQ(Booster::GetCurrentMultiplierBoosterAmount(), 1);
  EXPECT_EQ(changes, "10 ");
}

TEST_F(MultiplierBooster, RunsForATimeWhereThereIsNoGift) {
  Gift::PreLevelPopupIsActive = false;
  Start();
  EXPECT_TRUE(GiveReward(HalfAnHour, {}));
  Engine::Clock::Advance(20 * 60);
  EXPECT_TRUE(GiveReward(HalfAnHour, {}));
  // 10 of the first 30 minutes were left, and the second reward adds its 30 to them.
  EXPECT_EQ(Booster::CurrentMultiplierRemainingTime(), 40 * 60);
  // The change is reported by a frame, not by the reward itself, and two rewards make one change.
  game.world.RunFrame(0.1f);
  EXPECT_EQ(changes, "01 ");
  Engine::Clock::Advance(40 * 60);
  game.world.RunFrame(0.1f);
  EXPECT_EQ(changes, "01 10 ");
  EXPECT_FALSE(Booster::IsMultiplierBoosterActive());
  // A time that still runs when the gift takes its place ends.
  EXPECT_TRUE(GiveReward(HalfAnHour, {}));
  Gift::PreLevelPopupIsActive = true;
  booster.OnRemoteConfigLoaded();
  EXPECT_FALSE(Booster::IsMultiplierBoosterActive());
}

}  // namespace
}  // namespace Game
