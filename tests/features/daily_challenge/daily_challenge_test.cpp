/*
 * Tests which level a day gets, when a month's chests are given and which days can be played,
 * without playing a level. Start sets up the manager and then puts the Shipped data in place.
 * Today moves the clock and chooses the month's levels again, while End reports a result for any
 * date, whatever the clock says. Wins land in static save data, and the chests they bring are read
 * back as sums of gold.
 */
#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/running_game.h"
#include "economy/chests.h"
#include "engine/core/clock.h"
#include "features/daily_challenge/daily_challenge_level_controller.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "level/level_flow.h"

namespace Game {
namespace {

using Engine::DateTime;
using Config = DailyChallengeConfigHelper;
using Remote = DailyChallengeRemoteConfig;
using Save = DailyChallengeSaveData;
using State = DailyChallengeLevelState;

// Small data whose results can be worked out by hand. The order "2, 0,1" repeats over the months:
// January takes queue 2 with "c1", February queue 0, March queue 1 with "b1", and May is at queue
// 0 again.
const DailyChallengeDataSO Shipped{
    .landingLevelOrderJson = R"([{"levelId":"first","levelTime":90}])",
    .levelOrderQueueJson = R"([[{"levelId":"a1"},{"levelId":"a2"}],[{"levelId":"b1"}],[{"levelId":"c1"}]])",
    .playOnConfigsJson = "[]",
    .rewardsJson =
        R"([{"targetLevel":2,"chestRewardData":[{"rewardType":0,"itemType":0,"amount":5}],"chestType":2001},)"
        R"({"targetLevel":31,"chestRewardData":[],"chestType":2003}])",
    .firstSpecialRewardJson =
        R"([{"targetLevel":2,"chestRewardData":[{"rewardType":0,"itemType":0,"amount":7}],"chestType":2001}])",
    .queueOrderArrStr = "2, 0,1"};

struct DailyChallenge : testing::Test {
  RunningGame game;
  DailyChallengeManager& manager = *AppManager::GetManager<DailyChallengeManager>();
  DailyChallengeLevelController& level = *AppManager::GetManager<DailyChallengeLevelController>();

  void Start() {
    // No level is really played.
    AppManager::GetManager<LevelFlow>()->Remove();
    game.world.RunFrame(0);
    manager.OnRemoteConfigLoaded();
    manager.Initialize();
    Config::Initialize(Shipped);
  }
  static void Today(int month, int day) {
    Engine::Clock::Set(DateTime(2026, month, day, 12, 0, 0, DateTime::Kind::Utc));
    // The queue depends on the month, so the list has to be chosen again once the clock has moved.
    Config::UpdateLevelOrderList();
  }
  void End(int month, int day, bool won) {
    // The controller learns the date from this signal, so it has to come before the result.
    Engine::Dispatch<StartDailyChallengeLevel>("test", DateTime(2026, month, day), std::vector<BoosterType>());
    level.LevelFinished(won);
  }
  static std::vector<int> GoldOfChests() {
    std::vector<int> gold;
    for (const auto& chest : ChestSaveData::SavedChests()) {
      // Starts a sum for each chest, so a chest without contents shows as 0 and the size of the
      // list is the number of chests.
      gold.push_back(0);
      for (const RewardData& reward : chest.chestData.chestRewardData.slots) gold.back() += reward.amount;
    }
    return gold;
  }
  ~DailyChallenge() override {
    Remote::DailyChallengeLevelQueueOverrideJson = Remote::DailyChallengeQueueOrder = "";
  }
};

TEST_F(DailyChallenge, ChoosesTheLevelsOfAMonth) {
  const auto first = [] { return Config::LevelOrderList().at(0).levelId; };
  Start();
  EXPECT_EQ(first(), "b1");  // March
  Today(1, 31);
  EXPECT_EQ(first(), "c1");
  Remote::DailyChallengeQueueOrder = "null";
  Remote::DailyChallengeLevelQueueOverrideJson =
      R"({"5":[{"levelId":"far"}],"3":[{"levelId":"new"}],"0":[{"levelId":"other"}]})";
  Config::Initialize(Shipped);
  // February is the second month, and the second entry of the shipped order is 0, which leads to
  // the list under the key "0". The keys are numbers to look up, not places in the text.
  Today(2, 1);
  EXPECT_EQ(first(), "other");
  Remote::DailyChallengeQueueOrder = "3";
  Config::Initialize(Shipped);
  // An order with a single entry serves every month.
  EXPECT_EQ(first(), "new");
  Remote::DailyChallengeQueueOrder = "3,x";
  Config::Initialize(Shipped);
  // An order with something other than numbers isn't used in part: "new" is gone, and a shipped
  // level comes instead.
  EXPECT_EQ(first(), "b1");
}

TEST_F(DailyChallenge, GivesTheFirstDaysLevelsOfTheirOwn) {
  Start();
  Today(5, 6);
  EXPECT_EQ(manager.GetNextLevelInfo(DateTime(2026, 5, 6)).levelId, "first");
  // A lost attempt doesn't use up the first day's level. The days before it take the month's queue
  // backwards from there: "a1" for the 5th, "a2" for the 4th.
  End(5, 6, false);
  EXPECT_EQ(manager.GetNextLevelInfo(DateTime(2026, 5, 6)).levelId, "first");
  EXPECT_EQ(manager.GetNextLevelInfo(DateTime(2026, 5, 5)).levelId, "a1");
  EXPECT_EQ(manager.GetNextLevelInfo(DateTime(2026, 5, 4)).levelId, "a2");
}

TEST_F(DailyChallenge, RewardsEachMonthOnce) {
  Start();
  End(3, 1, true);
  EXPECT_TRUE(GoldOfChests().empty());
  End(3, 2, true);
  // A second win on the same day doesn't count, and the loss that follows doesn't undo the day
  // before.
  End(3, 2, true);
  End(3, 1, false);
  EXPECT_EQ(Save::GetDailyChallengeLevelState(DateTime(2026, 3, 1)), State::Completed);
  // Two wins reach the first target: 5 from the reward and 7 from the gift lie in one chest.
  EXPECT_EQ(GoldOfChests(), std::vector{12}) << "with the gift for beginners";
  // The last day was won after midnight.
  Today(4, 30);
  End(4, 1, true);
  Today(5, 1);
  // The win counts for April, the month of the level, although the clock shows May. The gift
  // doesn't come again, so the chest holds 5.
  End(4, 2, true);
  EXPECT_EQ(GoldOfChests(), (std::vector{12, 5}));
  // 30 days are a whole month, too.
  Today(6, 30);
  // The second win brings the chest with 5, and the 30th the empty one, although its target is 31.
  for (int day = 1; day <= 30; ++day) End(6, day, true);
  EXPECT_EQ(GoldOfChests(), (std::vector{12, 5, 5, 0}));
}

TEST_F(DailyChallenge, RewardsOnceWhereverTheMakersMoveAReward) {
  Start();
  const auto move = [](int target) {
    DailyChallengeDataSO moved = Shipped;
    // The first "2," in the text is the target of the first reward. Shipped itself stays as it is,
    // because a copy is changed.
    moved.rewardsJson.replace(moved.rewardsJson.find("2,"), 1, std::to_string(target));
    Config::Initialize(moved);
  };
  move(4);
  for (const int day : {1, 2, 3}) End(3, day, true);
  EXPECT_TRUE(GoldOfChests().empty());
  move(3);  // it comes with the next win
  End(3, 4, true);
  EXPECT_EQ(GoldOfChests().size(), 1u);
  // The chest was given at the fourth win. Moving its target to 5 must not make the fifth win pay
  // it again.
  move(5);
  End(3, 5, true);
  EXPECT_EQ(GoldOfChests().size(), 1u);
}

TEST_F(DailyChallenge, RewardsDecemberInJanuary) {
  Start();
  // Sets the clock directly, since Today is bound to 2026. End still names the days of December
  // 2026.
  Engine::Clock::Set(DateTime(2027, 1, 1, 0, 5, 0, DateTime::Kind::Utc));
  End(12, 30, true);
  End(12, 31, true);
  EXPECT_EQ(GoldOfChests().size(), 1u);
}

TEST_F(DailyChallenge, KnowsWhatCanBePlayed) {
  Start();
  const DateTime today(2026, 3, 2);
  manager.Unlock();
  EXPECT_EQ(Save::GetLastPlayableDate(), today);
  EXPECT_EQ(Save::GetDailyChallengeLevelState(DateTime(2026, 3, 1)), State::Rewarded);
  EXPECT_EQ(Save::GetDailyChallengeLevelState(DateTime(2026, 3, 3)), State::Locked);
  End(3, 2, true);
  // With today won, the day before is offered. Once that is won too, the answer is the next day,
  // though it has yet to come.
  EXPECT_EQ(Save::GetLastPlayableDate(), DateTime(2026, 3, 1));
  End(3, 1, true);
  EXPECT_EQ(Save::GetLastPlayableDate(), DateTime(2026, 3, 3));
}

TEST_F(DailyChallenge, LetsADayBePlayedAgainForAnAdvertisementOnceADay) {
  Start();
  EXPECT_EQ(Save::GetRemainingReplayByRVLimit(), 1);
  Save::DecreaseReplayDailyChallengeByRVLimitForToday(false);
  EXPECT_EQ(Save::GetRemainingReplayByRVLimit(), 0);
  // The limit of one replay belongs to the day, so a new date restores it.
  Today(3, 3);
  EXPECT_EQ(Save::GetRemainingReplayByRVLimit(), 1);
}

}  // namespace
}  // namespace Game
