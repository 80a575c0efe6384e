/*
 * Plays a race against four simulated opponents, from the offer through the scoring to the reward
 * or a refusal. The fixture sets the clock and unlocks the race, so each test begins with an offer
 * waiting. Opponents advance with the clock, whereas the player's points come from level results
 * handed straight to the manager.
 */
#include "features/race/race_manager.h"

#include <gtest/gtest.h>

#include <set>

#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/core/clock.h"
#include "features/race/race_signals.h"

namespace Game {
namespace {

using Engine::DateTime;
using Data = RaceSaveData;
using State = RaceState;

struct Race : testing::Test {
  RunningGame game;
  RaceManager& race = *game.Begin<RaceManager>("race");

  Race() {
    Engine::Clock::Set(DateTime(2026, 3, 2, 9, 0, 0, DateTime::Kind::Utc));
    race.Unlock();
  }
  void Play(bool won, GameBaseType type = GameBaseType::StoryBased, bool wasCompleted = false, int times = 1) {
    LevelResultDataContainer result{type, won};
    result.wasAlreadyCompleted = wasCompleted;
    for (int i = 0; i < times; ++i) race.OnGameplayFinishedCompletely(result);
  }
  // Only the clock moves here. No frame runs, so what the race does on its ticks hasn't happened
  // yet.
  static void Later(double seconds) { Engine::Clock::Advance(seconds); }
  /// The race's clock ticks.
  void Wait(double seconds) {
    Later(seconds);
    game.world.RunFrame(1.1f);
    game.world.RunFrame(0);
  }
};

TEST_F(Race, OpponentsDifferAndGoByTheClock) {
  EXPECT_EQ(Data::state, State::Requested);
  race.StartRace();
  ASSERT_EQ(Data::bots.size(), 4u);
  std::set<std::string> names;
  std::set<int> faces;
  for (const RaceBotInfo& bot : Data::bots) {
    names.insert(bot.playerName);
    faces.insert(bot.profileAvatar);
  }
  EXPECT_EQ(names.size(), 4u);
  EXPECT_EQ(faces.size(), 4u);
  EXPECT_EQ(RaceManager::GetRank(), 1);  // before others with as many points

  Wait(1500);
  EXPECT_GT(RaceManager::GetRank(), 2);
  EXPECT_LT(Data::bots[3].Score(), 10);  // a good half hour can beat the best
  EXPECT_GT(Data::bots[3].Score(), Data::bots[0].Score());
  Wait(1200);
  EXPECT_TRUE(Data::bots[3].HasFinished());
  EXPECT_EQ(Data::state, State::OnGoing);
  // 1500 + 1200 + 4600 = 7300 s since the start, which is past the two hours that a race may last.
  Wait(4600);
  EXPECT_EQ(Data::state, State::Finished);
}

TEST_F(Race, WhoReachesTheGoalFirstIsFirst) {
  race.StartRace();
  Wait(2400);
  ASSERT_TRUE(Data::bots[3].HasFinished() && !Data::bots[2].HasFinished());
  // Opponent 3 already has its 10 points and the player gets there a second later, so between
  // equal points the earlier finish must decide.
  Later(1);
  Play(true, GameBaseType::StoryBased, false, 10);
  EXPECT_EQ(RaceManager::GetRank(), 2);
}

TEST_F(Race, CountsWonLevelsAndPaysOnce) {
  race.StartRace();
  Play(false);
  Play(true, GameBaseType::DailyChallenge);
  Play(true, GameBaseType::SeriesBased, true);
  Play(true, GameBaseType::SeriesBased);
  Play(true, GameBaseType::SeatLeague);
  // Only two of the five plays earn a point; the eight story wins below then reach the goal of 10.
  EXPECT_EQ(Data::attendant.Score(), 2);
  const auto gold = GlobalSaveData::Gold.Amount();
  Engine::Dispatch<Game::RaceRewardClaimed>(1);  // it isn't over
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold);

  Play(true, GameBaseType::StoryBased, false, 8);
  EXPECT_EQ(Data::state, State::Finished);
  // Of three claims, two by signal and one by call, only the first pays: it moves the state on to
  // RewardClaimed.
  Engine::Dispatch<Game::RaceRewardClaimed>(1);
  Engine::Dispatch<Game::RaceRewardClaimed>(1);
  race.ClaimRaceReward();
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 100);
  EXPECT_EQ(Data::state, State::RewardClaimed);
}

TEST_F(Race, IsOfferedOnceADayAndRarelyAfterARefusal) {
  race.StartRace();
  Play(true, GameBaseType::StoryBased, false, 10);
  race.ClaimRaceReward();
  Play(true);
  EXPECT_EQ(Data::state, State::RewardClaimed);
  Later(86400);
  Play(false, GameBaseType::DailyChallenge);
  EXPECT_EQ(Data::state, State::RewardClaimed);
  // After a day it takes a finished story level, won or lost, to bring the next offer; the daily
  // challenge before it didn't.
  Play(false);
  EXPECT_EQ(Data::state, State::Requested);

  race.RejectRaceOffer();
  // Results go straight to the manager, so the count of played levels is raised by hand: 19 after
  // the refusal are too few, 20 bring the offer back.
  GlobalSaveData::TotalPlayedStoryBasedLevelCount += 19;
  Play(true);
  EXPECT_EQ(Data::state, State::Rejected);
  ++GlobalSaveData::TotalPlayedStoryBasedLevelCount;
  Play(true);
  EXPECT_EQ(Data::state, State::Requested);
}

TEST_F(Race, CostsGoldOnlyOnce) {
  RaceRemoteConfig::LevelRaceEntryCost = 50;
  GlobalSaveData::Gold.SetAmount(49);
  EXPECT_FALSE(race.TryStartRaceWithGold());
  GlobalSaveData::Gold.SetAmount(120);
  EXPECT_TRUE(race.TryStartRaceWithGold());
  // The 70 gold left would cover the cost of 50 again, so it is the race already begun that
  // refuses.
  EXPECT_FALSE(race.TryStartRaceWithGold());
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), 70);
}

TEST_F(Race, AClockAheadAndBrokenRemoteTextsDoNoHarm) {
  Later(300 * 86400.0);
  race.StartRace();
  // The race was given its end 300 days ahead. Once the clock is back, that end must be drawn in
  // to at most 7200 s from now.
  Later(-300 * 86400.0);
  Engine::Dispatch<Common::UserBackToThePast>();
  EXPECT_LE(Data::raceEndDate, Engine::Clock::UtcNow().AddSeconds(7200));
  RaceRemoteConfig::LevelRaceRewardsJson = "[{";
  EXPECT_EQ(RaceManager::GetRewardByRank(2)->amount, 50);
  EXPECT_FALSE(RaceManager::GetRewardByRank(0));
  EXPECT_FALSE(RaceManager::GetRewardByRank(4));
  RaceRemoteConfig::LevelRaceRewardsJson = RaceRemoteConfig::ShippedRewards;
}

}  // namespace
}  // namespace Game
