/*
 * Builds each mini-game's prizes with the eraser booster on and off, and checks that the booster
 * disappears without leaving an empty prize list behind.
 */
#include <gtest/gtest.h>

#include "app/item_types.h"
#include "app/played_game.h"
#include "economy/booster_config.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Prizes = std::vector<std::vector<RewardData>>;

// Sets up the configuration anew on each call, so that the prizes follow a changed switch. Entry 0
// is the final chest and entry i + 1 is stage i.
Prizes PrizesOf(BaseMiniGameEventManager& game) {
  game.SetConfigInitializations();
  Prizes prizes{game.FinalChest().chestRewardData.slots};
  for (int stage = 0; stage < game.StageCount(); ++stage) prizes.push_back(game.StageRewards(stage));
  return prizes;
}

TEST(MiniGameRewards, BringNoHelperThatIsSwitchedOff) {
  const Engine::OwnFolder folder;
  const PlayedGame started;
  for (auto* game : AppManager::GetManagers<BaseMiniGameEventManager>()) {
    const Prizes all = PrizesOf(*game);
    BoosterSystemRemoteConfig::IsEraserBoosterEnabled = false;
    const Prizes left = PrizesOf(*game);
    // The switch is shared, and the next game's full list needs it on.
    BoosterSystemRemoteConfig::IsEraserBoosterEnabled = true;
    EXPECT_NE(left, all) << game->EventName();
    for (std::size_t i = 0; i < all.size(); ++i) {
      EXPECT_EQ(left[i].empty(), all[i].empty()) << game->EventName() << " " << i;
      for (const RewardData& reward : left[i]) EXPECT_FALSE(reward.Is(ConsumableItemType::EraserBooster));
    }
  }
}

}  // namespace
}  // namespace Game
