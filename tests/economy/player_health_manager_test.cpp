/*
 * Checks how lives are lost, come back with time, and are granted by rewards, premium and
 * advertisements. The fixture sets up a running game; a test prepares the saved state and
 * configuration, calls Start, and then moves the clock with Pass. With the usual cooldown of 1800
 * seconds a life returns every half hour until the maximum is reached. Saved lives and
 * configuration are static, so tests that change the configuration set it again at their end.
 */
#include "economy/player_health_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/life_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {
namespace {

using Lives = PlayerHealthManager;
const DiffInfo Why{DiffReason::race, DiffReasonAction::race_claimed, {}, {}};
const DiffInfo ForAd{DiffReason::more_health, DiffReasonAction::refill_health_rv, {}, {}};

PlayerHealth& Health() { return GlobalSaveData::Health; }

/// A game that begins with full lives.
struct LivesTest : testing::Test {
  RunningGame game;
  Lives& lives = *AppManager::GetManager<Lives>();

  void Start() {
    // The configuration comes first, since Initialize already settles the lives gained while away.
    lives.OnRemoteConfigLoaded();
    lives.Initialize();
  }
  void Pass(double seconds) {
    Engine::Clock::Advance(seconds);
    // Moving the clock alone runs no code. A little over a second of frames lets the timer, which
    // ticks once a second, notice the new time.
    game.world.Run(1.1f);
  }
};

TEST_F(LivesTest, ComeBackWhileTheGameIsClosed) {
  struct Case {
    int lives;
    double minutesAway;
    int after;
    double secondsToNext;
  };
  // 65 minutes hold two cooldowns and 5 minutes of a third: 1 life becomes 3, with 25 minutes to
  // go. At full lives the countdown stands at its whole 1800 seconds, and surplus time is lost.
  for (const Case& c : {Case{1, 65, 3, 25 * 60}, Case{3, 65, 5, 1800}, Case{4, 29, 4, 60}, Case{0, 100000, 5, 1800},
                        // The clock was set back: no life is taken, and the next needs its whole time.
                        Case{2, -600, 2, 1800}}) {
    Health().SetMaxAmount(5);
    Health().SetAmount(c.lives);
    // A negative time away puts the last gain into the future.
    Health().PlayerHealthLastGained = Engine::Clock::Now().AddSeconds(-60 * c.minutesAway);
    Start();
    EXPECT_EQ(Lives::CurrentHealth(), c.after) << c.lives << " lives, " << c.minutesAway << " minutes";
    EXPECT_EQ(Lives::RemainingTime(), c.secondsToNext) << c.lives << " lives, " << c.minutesAway << " minutes";
  }
}

TEST_F(LivesTest, OneComesAfterEachCooldown) {
  Start();
  EXPECT_EQ(Lives::CurrentHealth(), 5);
  Pass(700);
  Lives::UseHealthInGame(Why);
  Lives::UseHealthInGame(Why);
  EXPECT_EQ(Lives::CurrentHealth(), 3);
  // The 700 seconds at full lives do not count: the countdown begins with the first life lost, and
  // the second one does not restart it noticeably. The tolerance covers the frames that ran.
  EXPECT_NEAR(Lives::RemainingTime(), 1800, 2);
  Pass(1790);
  EXPECT_EQ(Lives::CurrentHealth(), 3);
  Pass(15);
  EXPECT_EQ(Lives::CurrentHealth(), 4);
  // A grant from elsewhere begins the countdown anew, and the timer runs once.
  Pass(600);
  EXPECT_FALSE(Lives::IsPlayerMaxHealth());
  int ticks = 0;
  Engine::Owner listener;
  listener.Listen<PlayerHealthTimerTick>([&] { ++ticks; });
  Health().SetAmount(2);
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::Health, 1)}, Why));
  EXPECT_NEAR(Lives::RemainingTime(), 1800, 2);
  ticks = 0;
  game.world.Run(5.5f);
  // A second timer left running beside the first would give about ten ticks.
  EXPECT_NEAR(ticks, 5, 1);
}

TEST_F(LivesTest, CostNothingWhileUnlimited) {
  Start();
  Lives::UseHealthInGame(Why);
  int timedOut = 0;
  Engine::Owner listener;
  listener.Listen<UnlimitedHealthTimedOut>([&] { ++timedOut; });
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::Health, 10, CountType::Infinite)}, Why));
  game.world.Run(1.1f);
  Lives::UseHealthInGame(Why);
  EXPECT_EQ(Lives::CurrentHealth(), 4);
  // One life is missing, but nobody has to ask for lives while they are unlimited.
  EXPECT_FALSE(Lives::NeedsHealth());
  // The level that began in that time costs none after it either.
  Health().SetGameplayStartedWithUnlimitedHealth(true);
  // One second past the 10 minutes, and well short of the 1800 that would bring a life back and
  // blur the count. The further Pass shows that the end is announced once.
  Pass(601);
  Pass(1);
  EXPECT_EQ(timedOut, 1);
  Lives::UseHealthInGame(Why);
  EXPECT_EQ(Lives::CurrentHealth(), 4);
}

TEST_F(LivesTest, AnHourThatWasGivenByAWrongClockIsAnHour) {
  Start();
  Pass(365 * 86400.0);
  Health().AddInfiniteMinutes(60, Why);
  Pass(-365 * 86400.0);
  // The remaining time is held to the hour that was given; measured by its end alone, it would be
  // a year and an hour.
  EXPECT_NEAR(Health().InfiniteSecondsLeft(), 3600, 3);
  Pass(1800);
  EXPECT_NEAR(Health().InfiniteSecondsLeft(), 1800, 3);
  Pass(1800);
  EXPECT_FALSE(Health().IsInfinite());
}

TEST_F(LivesTest, PremiumHoldsMore) {
  Start();
  Health().SetAmount(2);
  Engine::Dispatch<PremiumStatusChanged>(true);
  EXPECT_EQ(Health().MaxAmount(), 8);
  // The maximum grows from 5 to 8 and the 3 new places come filled, so 2 lives become 5. The same
  // signal again adds nothing.
  EXPECT_EQ(Lives::CurrentHealth(), 5);
  Engine::Dispatch<PremiumStatusChanged>(true);
  EXPECT_EQ(Lives::CurrentHealth(), 5);
  lives.RefillPlayerHealth(Why);
  EXPECT_EQ(Lives::CurrentHealth(), 8);
  Engine::Dispatch<PremiumStatusChanged>(false);
  // Lives above the smaller maximum are cut off.
  EXPECT_EQ(Lives::CurrentHealth(), 5);
}

TEST_F(LivesTest, AreGivenForSoManyAdvertisementsADay) {
  PlayerHealthRemoteConfigs::PlayerHealthDailyRVRefillCount = 2;
  // Uses up the day's two refills, one life each, and expects a third to be refused.
  const auto useAll = [this] {
    Health().SetAmount(0);
    for (int i = 0; i < 2; ++i) {
      EXPECT_TRUE(Lives::HasRewardedRefill());
      EXPECT_TRUE(lives.RenewPlayerHealth(1, ForAd));
    }
    EXPECT_FALSE(Lives::HasRewardedRefill());
  };
  Start();
  useAll();
  lives.Initialize();  // another start on the same day
  EXPECT_FALSE(Lives::HasRewardedRefill());
  Engine::Clock::Advance(86400);
  // A running game learns of the new day by this signal; a game that starts finds out in
  // Initialize.
  Engine::Dispatch<Midnight>();  // while the game runs
  useAll();
  Engine::Clock::Advance(86400);
  lives.Initialize();
  EXPECT_TRUE(Lives::HasRewardedRefill());
  PlayerHealthRemoteConfigs::PlayerHealthDailyRVRefillCount = -1;
}

TEST_F(LivesTest, ABrokenCooldownCountsAsTheUsualOne) {
  PlayerHealthRemoteConfigs::PlayerHealthCooldownInSeconds = 0;
  Start();
  Lives::UseHealthInGame(Why);
  // No time passes, only frames. Taken literally, a cooldown of 0 would give the life back here.
  Pass(0);
  EXPECT_EQ(Lives::CurrentHealth(), 4);
  EXPECT_NEAR(Lives::RemainingTime(), 1800, 2);
  PlayerHealthRemoteConfigs::PlayerHealthCooldownInSeconds = 1800;
}

}  // namespace
}  // namespace Game
