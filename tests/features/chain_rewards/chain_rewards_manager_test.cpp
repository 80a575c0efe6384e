/*
 * Drives a weekly chain of rewards from outside: the tests set the clock and the static remote
 * config, send signals for claims and purchases, then read the static save data and the player's
 * gold. The config has to be in place before Start, which opens the manager anew under the clock
 * it sets. Later signals work on the steps which that start has saved.
 */
#include "features/chain_rewards/chain_rewards_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/running_game.h"
#include "economy/store_signals.h"
#include "engine/data/template.h"
#include "features/chain_rewards/chain_rewards_signals.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::Dispatch;
using Remote = ChainRewardsRemoteConfig;
using Save = ChainRewardsSaveData;

struct ChainRewards : testing::Test {
  RunningGame game;
  ~ChainRewards() override {
    // Remote values are static and outlive a test, so the two changed here are put back.
    Remote::ChainRewardsOption1Json.clear();
    Remote::ChainRewardsIsActiveForNonPayers = true;
  }

  static ChainRewardsManager& Manager() { return *AppManager::GetManager<ChainRewardsManager>(); }
  void Start(DateTime when) {
    Engine::Clock::Set(when);
    // Lock comes first because one test calls Start several times in the same game, and an open
    // manager has to pass through Unlock again.
    Manager().Lock();
    Manager().Unlock();
    game.world.Run(1.1f);
  }
};

TEST_F(ChainRewards, LastsUntilMondayInTheLookOfItsWeek) {
  struct Case {
    int day, lastDay;
    ChainRewardEventType type;
  };
  // The 2nd and the 9th are Mondays. Sunday the 8th still ends on the 9th, while a start on the
  // 9th itself runs a whole week, to the 16th.
  for (const Case& c : {Case{2, 9, ChainRewardEventType::Vertical}, Case{8, 9, ChainRewardEventType::Vertical},
                        Case{9, 16, ChainRewardEventType::Linked}}) {
    Start(DateTime(2026, 3, c.day, 12, 0, 0, DateTime::Kind::Utc));
    EXPECT_EQ(Save::endDate, DateTime(2026, 3, c.lastDay)) << c.day;
    EXPECT_EQ(Save::chainRewardEventType, c.type) << c.day;
  }
  // A week that ends gives way to the next one, whatever was taken.
  Dispatch<ChainRewardsEventStepDataCollected>(*Save::GetStepData(0));
  Engine::Clock::Set(DateTime(2026, 3, 16, 0, 0, 1, DateTime::Kind::Utc));
  game.world.Run(2);
  EXPECT_EQ(Save::chainRewardEventType, ChainRewardEventType::Vertical);
  EXPECT_EQ(Save::GetCurrentStepIndex(), 0);
}

TEST_F(ChainRewards, GivesEachStepOnceAndInItsTurn) {
  Remote::ChainRewardsOption1Json =
      R"({"items":[{"reward":[{"rewardType":0,"itemType":0,"amount":5}]},)"
      R"({"reward":[{"rewardType":1,"chestType":0,"amount":1},{"rewardType":0,"itemType":0,"amount":7}]},)"
      R"({"reward":[{"rewardType":0,"itemType":0,"amount":9}],"iapProductId":"chain_rewards_2"}]})";
  Start(DateTime(2026, 3, 2, 12, 0, 0, DateTime::Kind::Utc));
  ASSERT_EQ(Save::eventStepData.size(), 3u);
  const auto before = GlobalSaveData::Gold.Amount();
  const auto claim = [](int step) {
    Dispatch<ChainRewardsEventStepDataCollected>(ChainRewardsEventStepData(*Save::GetStepData(step)));
    return GlobalSaveData::Gold.Amount();
  };
  // Step 1 pays nothing before step 0. Then 5 comes once, and 7 more make 12.
  EXPECT_EQ(claim(1), before);
  EXPECT_EQ(claim(0), before + 5);
  EXPECT_EQ(claim(0), before + 5);
  EXPECT_EQ(claim(1), before + 12);  // a chest can't lie in a step: the rest comes all the same
  EXPECT_EQ(claim(2), before + 12);  // not for free

  // The store answers a purchase of another week: this week's step stays for sale.
  Dispatch<Common::IAPProductHandedOut>("chain_rewards_2");
  EXPECT_FALSE(Save::AreAllStepsCollected());
  // ChainOfPurchase ties a purchase to the week with that end date. Step 2 is the last one, so its
  // product now finishes the chain.
  Save::ChainOfPurchase = Save::endDate;
  Dispatch<Common::IAPProductHandedOut>("chain_rewards_2");
  EXPECT_TRUE(Save::IsAllStepsCollected);
  EXPECT_EQ(Save::state, ChainRewardsEventState::Finished);
}

TEST_F(ChainRewards, FallsBackToItsOwnChain) {
  Remote::ChainRewardsOption1Json = "{broken";
  Start(DateTime(2026, 3, 2, 12, 0, 0, DateTime::Kind::Utc));
  EXPECT_EQ(Save::eventStepData.size(), 10u);
  Remote::ChainRewardsIsActiveForNonPayers = false;
  EXPECT_FALSE(Manager().Available());
}

}  // namespace
}  // namespace Game
