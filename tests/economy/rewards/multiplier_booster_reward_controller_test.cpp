/*
 * Checks that boosters earned in a row file a single presentation, and that entering a level,
 * which drops the waiting one, lets the next booster file again.
 */
#include "economy/rewards/multiplier_booster_reward_controller.h"
#include "app/item_types.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/signals.h"
#include "support/own_folder.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

TEST(MultiplierBoosterRewardController, ShowsTheNextOneWhenALevelThrewTheFirstAway) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  auto& app = *Game::AppManager::Instance();
  app.ChangeToMenuState({});
  game.world.Run(3);
  int filed = 0;
  Engine::Owner listener;
  listener.Listen<EnqueueReward>([&](const Engine::Ref<MenuRewardsControllerBase>& by) {
    // Other controllers file through the same signal, so only those of this type are counted; the
    // comparison adds 0 or 1.
    filed += dynamic_cast<MultiplierBoosterRewardController*>(by.Get()) != nullptr;
  });
  const auto give = [] {
    Engine::Dispatch<Common::ConsumableEarnedGiven>(
        Game::ConsumableRewardData(Game::ConsumableItemType::MultiplierBooster, 30, Game::CountType::Infinite),
        Game::DiffInfo());
  };
  give();
  give();
  // The first presentation still waits and stands for the second booster too.
  EXPECT_EQ(filed, 1);
  app.ChangeCurrentAppState(Game::AppState::Gameplay);
  give();
  // Had the controller still believed its first one to be waiting, it would stay silent from here
  // on.
  EXPECT_EQ(filed, 2);
}

}  // namespace
}  // namespace UI
