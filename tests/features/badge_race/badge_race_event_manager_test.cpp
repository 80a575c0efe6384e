/*
 * Plays badge races on a fixed calendar in March 2026: first which race the configuration picks
 * for a moment, then how the manager takes a player through wins, the end of a race and the claim.
 * Start saves what the test has reached and begins the game again at another moment, so a second
 * Start stands for closing the game and coming back. Join and Play need the manager that Start
 * fetched, while state, badges and configuration are static and read directly.
 */
#include "features/badge_race/badge_race_event_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/running_game.h"

namespace Game {
namespace {

using Engine::DateTime;
using Config = BadgeRaceRemoteConfig;
using Data = BadgeRaceSaveData;
using State = BadgeRaceEventState;

DateTime March(int day, int hour, int minute = 0) {
  return DateTime(2026, 3, day, hour, minute, 0, DateTime::Kind::Utc);
}  // the 2nd is a Monday

struct BadgeRace : testing::Test {
  RunningGame game;
  BadgeRaceEventManager* race = nullptr;

  /// As after a start of the game.
  void Start(DateTime when) {
    SDK::SaveManager::SaveAllClasses();
    race = game.Begin<BadgeRaceEventManager>("badge_race", when);
    race->SetConfigInitializations();
    race->OnRemoteConfigLoaded();
    race->Initialize();
  }
  void Join() {
    race->Unlock();
    race->Joined();
  }
  /// Gives the badges that it brought.
  std::int64_t Play(bool won, GameBaseType type = GameBaseType::StoryBased,
                    LevelDifficulty difficulty = LevelDifficulty::Normal) {
    const auto before = GlobalSaveData::Badge.Amount();
    race->OnGameplayFinishedCompletely({type, won, difficulty});
    return GlobalSaveData::Badge.Amount() - before;
  }
  int Rank() const { return race->BadgeRaceTournamentManager().GetPlayerRank(); }
};

// Days count from Monday as 1, and a race ends at 8:00 UTC on its last listed day, where the next
// one begins. So Wednesday the 4th belongs to "1,2,3" at 7:59 and to "3,4,5" from 8:00 on.
TEST(BadgeRaceDays, EveryMomentHasItsRace) {
  const struct {
    DateTime when, end;
    const char* days;
  } cases[] = {{March(4, 7, 59), March(4, 8), "1,2,3"},
               {March(4, 8), March(6, 8), "3,4,5"},
               {March(7, 15), March(9, 8), "5,6,7,1"},
               {March(9, 7, 59), March(9, 8), "5,6,7,1"},
               {March(9, 8), March(11, 8), "1,2,3"}};
  // Text cut short, an empty list, days that leave part of the week without a race, and a
  // multiplier that isn't a number: each must give the same days and ends as the shipped races.
  const char* broken[] = {"[{", "[]", R"([{"badgeRaceType":1,"multiplier":"1,2","availableDays":"1,2,3"}])",
                          R"([{"badgeRaceType":1,"multiplier":"1,x","availableDays":"1,2,3,4,5,6,7,1"}])"};
  for (const char* remote : {Config::ShippedRaces, broken[0], broken[1], broken[2], broken[3]}) {
    Config::BadgeRaceConfigurationJson = remote;
    for (const auto& [when, end, days] : cases) {
      const BadgeRaceConfigurationItem race = Config::GetBadgeRaceConfiguration(when);
      EXPECT_EQ(race.availableDays, days) << remote;
      EXPECT_EQ(race.GetEndDate(when, Config::BadgeRaceStartUTCTime), end) << when.ToIso();
    }
  }
  Config::BadgeRaceConfigurationJson = Config::ShippedRaces;
}

TEST_F(BadgeRace, WinsInARowBringMoreAndMore) {
  Start(March(2, 9));
  Join();
  EXPECT_EQ(Play(false), 0);
  EXPECT_EQ(Data::CurrentState, State::JoinedButNotPlayedAny);
  for (const int badges : {1, 2, 4, 6, 10, 10}) EXPECT_EQ(Play(true), badges);
  EXPECT_EQ(Play(true, GameBaseType::DailyChallenge), 0);
  EXPECT_EQ(Play(false), 0);
  EXPECT_EQ(Play(true), 1);
  EXPECT_EQ(Play(true, GameBaseType::SeatLeague, LevelDifficulty::VeryHard), 6);
  // Closing the game during a level ends the row as a loss does: the next win brings 1, not the 4
  // of a third win.
  GlobalSaveData::LastGameBaseType = GameBaseType::StoryBased;
  race->OnGameIsClosedOrCrashedOnGameplay();
  EXPECT_EQ(Play(true), 1);
}

TEST_F(BadgeRace, EndsWhereItStoodAndPaysOnce) {
  Start(March(2, 9));
  Join();
  Play(true);
  GlobalSaveData::Badge.Add(100'000, {});
  Start(March(5, 12));  // closed over the end
  EXPECT_EQ(Data::CurrentState, State::WaitingForClaimReward);
  EXPECT_EQ(Data::EndDateUTCTime, March(4, 8));
  const int rank = Rank();
  std::vector<int> scores;
  for (const auto& who : race->BadgeRaceTournamentManager().GetAttendants()) scores.push_back(who->Score());
  // The bots' scores must stay as they were at the end, however late the player comes back.
  Start(March(20, 12));
  EXPECT_EQ(Rank(), rank);
  for (std::size_t i = 0; i < scores.size(); ++i)
    EXPECT_EQ(race->BadgeRaceTournamentManager().GetAttendants()[i]->Score(), scores[i]);

  race->FullyFinishEvent();
  // A repeated claim must not add a second chest. The 20th is a Friday, so the race that follows
  // is "5,6,7,1", which ends on Monday the 23rd.
  race->FullyFinishEvent();
  EXPECT_EQ(ChestSaveData::SavedChests().size(), 1u);
  EXPECT_EQ(Data::CurrentState, State::JoinedButNotPlayedAny);
  EXPECT_EQ(Data::EndDateUTCTime, March(23, 8));
  EXPECT_EQ(GlobalSaveData::Badge.Amount(), 0);
  EXPECT_EQ(Play(true), 1);
}

TEST_F(BadgeRace, SwitchedOffForAWhileItGoesOnWhereItWas) {
  Start(March(2, 9));
  Join();
  Play(true);
  GlobalSaveData::Badge.Add(100'000, {});
  GlobalSaveData::Level.SetAmount(25);
  // On the 2nd the race is still running when it is switched on again. By the 5th its end on the
  // 4th has passed, so it waits for the claim.
  for (const auto& [day, state] : {std::pair(2, State::OnGoing), {5, State::WaitingForClaimReward}}) {
    Config::BadgeRaceEventIsActive = false;
    Start(March(day, 10));
    EXPECT_FALSE(race->IsEventOnGoing());
    EXPECT_EQ(Play(true), 0);
    Config::BadgeRaceEventIsActive = true;
    Start(March(day, 11));
    EXPECT_EQ(Data::CurrentState, state);
    EXPECT_EQ(Rank(), 1);
  }
}

TEST_F(BadgeRace, WhoOnlyJoinedIsInTheNextOne) {
  Start(March(2, 9));
  Join();
  Start(March(4, 9));
  EXPECT_EQ(Data::CurrentState, State::JoinedButNotPlayedAny);
  EXPECT_EQ(Data::EndDateUTCTime, March(6, 8));
}

TEST_F(BadgeRace, EndsOnItsDayAlsoWhenTheClockWasAhead) {
  Start(DateTime(2027, 5, 1, 12, 0, 0, DateTime::Kind::Utc));
  Join();
  Play(true);
  Start(March(3, 12));
  EXPECT_EQ(Data::CurrentState, State::OnGoing);
  EXPECT_EQ(Data::EndDateUTCTime, March(4, 8));
}

TEST_F(BadgeRace, BotsPlayAtTheMeanOfTheSteps) {
  Start(March(2, 9));
  Join();
  const auto& bots = race->BadgeRaceTournamentManager();
  // Each term is a step times its weight: 1 x 0.7, 2 x 0.21, 4 x 0.06, 6 x 0.02, 10 x 0.01. With
  // "1,5" the weights past the second drop out, which leaves 0.7 + 5 x 0.21.
  EXPECT_NEAR(bots.GetRandomizedMultiplier(BotType::Zombie), 0.7f + 0.42f + 0.24f + 0.12f + 0.1f, 1e-4);
  Data::CurrentBadgeRaceConfigurationItem.multiplier = "1,5";  // fewer than there are weights
  EXPECT_NEAR(bots.GetRandomizedMultiplier(BotType::Zombie), 0.7f + 1.05f, 1e-4);
}

}  // namespace
}  // namespace Game
