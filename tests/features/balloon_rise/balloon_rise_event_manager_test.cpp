/*
 * Drives a balloon ride through the signals that the game sends and reads the outcome from static
 * save data. Start sets a configuration with three checkpoints before the event queue loads and
 * initializes, Join raises the level and asks for the ride, and Play reports finished levels. A
 * second Start in a test continues with the saved ride at another moment.
 */
#include "features/balloon_rise/balloon_rise_event_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/core/clock.h"
#include "events/framework/event_queue_manager.h"
#include "features/balloon_rise/balloon_rise_signals.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::Dispatch;
using Data = BalloonRiseEventSaveData;
using State = BalloonRiseEventState;

DateTime March(int day, int hour) {
  return DateTime(2026, 3, day, hour, 0, 0, DateTime::Kind::Utc);
}  // the 2nd is a Monday

struct BalloonRise : testing::Test {
  RunningGame game;
  BalloonRiseEventManager* ride = nullptr;

  void Start(DateTime when) {
    BalloonRiseEventRemoteConfigs::BalloonRiseConfigJson =
        R"([{"target":3,"rewards":[{"itemType":0,"amount":5}]},{"target":5,"rewards":[{"itemType":0,"amount":7}]},{"target":10,"rewards":[{"itemType":0,"amount":11}]}])";
    ride = game.Begin<BalloonRiseEventManager>("balloon_rise", when);
    auto& queue = *AppManager::GetManager<EventQueueManager>();
    queue.OnRemoteConfigLoaded();
    queue.Initialize();
  }
  void Join() {
    GlobalSaveData::Level.SetAmount(23);
    Dispatch<Common::Midnight>();
    Dispatch<Game::RequestJoinBalloonRise>();
  }
  static void Play(bool won, GameBaseType type = GameBaseType::StoryBased, int times = 1) {
    for (int i = 0; i < times; ++i)
      Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{type, won});
  }
  // The configuration is static, so it would otherwise stay set for the tests that follow.
  ~BalloonRise() override { BalloonRiseEventRemoteConfigs::BalloonRiseConfigJson.clear(); }
};

TEST_F(BalloonRise, RisesWithWinsAndSinksToTheLastBalcony) {
  Start(March(2, 9));
  Join();
  ASSERT_EQ(Data::currentState, State::OnGoing);
  EXPECT_EQ(Data::endDate, March(6, 8).AddSeconds(-1));
  Play(true, GameBaseType::StoryBased, 3);
  Play(true, GameBaseType::DailyChallenge);
  Play(true, GameBaseType::SeriesBased);
  EXPECT_EQ(Data::currentCheckPointStage, 1);
  EXPECT_EQ(Data::currentCheckPointProgress, 1);
  // A loss takes back the progress since the last checkpoint, but neither the checkpoint nor its
  // unclaimed reward.
  Play(false);
  EXPECT_EQ(Data::currentCheckPointStage, 1);
  EXPECT_EQ(Data::currentCheckPointProgress, 0);
  EXPECT_EQ(ride->UnclaimedRewardCount(), 1);
  // Targets count from the ground: after the 3 wins of the first checkpoint it takes 2 more to
  // reach 5 and another 5 to reach 10. Eight wins are one more than needed.
  Play(true, GameBaseType::SeatLeague, 8);
  EXPECT_EQ(Data::currentState, State::FinishSuccess);
  EXPECT_EQ(Data::currentCheckPointStage, 3);
}

TEST_F(BalloonRise, ChestsComeOnceAndStayUntilTheNextRide) {
  Start(March(2, 9));
  Join();
  Play(true, GameBaseType::StoryBased, 6);
  const auto gold = GlobalSaveData::Gold.Amount();
  // Rewards are numbered from 0, and six wins pass the targets 3 and 5 but not 10. So number 2
  // pays nothing, and number 1 pays its 7 once.
  Dispatch<Game::BalloonRiseEventRewardClaimed>(2);  // not reached yet
  Dispatch<Game::BalloonRiseEventRewardClaimed>(1);
  Dispatch<Game::BalloonRiseEventRewardClaimed>(1);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 7);

  Start(March(7, 9));  // the ride ended while the game was closed
  EXPECT_EQ(Data::currentState, State::AvailableForJoining);
  EXPECT_EQ(ride->UnclaimedRewardCount(), 1);
  // The 5 of the first checkpoint is still open after the ride has ended. It makes 12 with the 7
  // from before, and the second click adds nothing.
  Dispatch<Game::BalloonRiseEventClaimAllClicked>();
  Dispatch<Game::BalloonRiseEventClaimAllClicked>();
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 12);
  Join();
  EXPECT_EQ(Data::currentCheckPointStage, 0);
  EXPECT_EQ(Data::endDate, March(9, 8).AddSeconds(-1));
}

TEST_F(BalloonRise, AClockAheadDoesNotKeepTheRideForAYear) {
  Start(March(2, 9).AddDays(364));
  Join();
  // The ride was joined 364 days ahead; once the clock is back, its end may be a week away at
  // most.
  Start(March(2, 9));
  EXPECT_LE(Data::endDate, March(9, 9));
}

TEST_F(BalloonRise, OpensByItselfSoOftenADay) {
  Start(March(4, 12));
  Data::lastPopupAutoPopDate = March(4, 10);
  Data::PopupDailyAutoPopCount = 2;
  // The count holds for the day of the last opening, so the same saved 2 reads as 0 on the 5th.
  EXPECT_EQ(Data::AutoPopCountToday(), 2);
  Start(March(5, 12));
  EXPECT_EQ(Data::AutoPopCountToday(), 0);
}

}  // namespace
}  // namespace Game
