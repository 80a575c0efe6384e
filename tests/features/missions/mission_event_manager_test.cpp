/*
 * Tests the timed missions: when a period opens and ends, which tasks it may hold, what moves
 * their counters and how earned rewards are paid. The fixture starts the manager at a chosen time,
 * and starting it again within a test stands for a later launch, because the saved data is static
 * and stays. Progress reaches the manager through signals and direct calls, and most checks read
 * the saved data afterwards.
 */
#include "features/missions/mission_event_manager.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "features/daily_challenge/daily_challenge_config.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::Dispatch;
using Data = MissionEventSaveData;
using Type = MissionType;

/// The 2nd is a Monday.
DateTime March(int day, int hour, int minute = 0) {
  return DateTime(2026, 3, day, hour, minute, 0, DateTime::Kind::Utc);
}

struct Missions : testing::Test {
  RunningGame game;
  MissionEventManager* missions = nullptr;

  void Start(DateTime when) {
    missions = game.Begin<MissionEventManager>("missions", when);
    missions->OnRemoteConfigLoaded();
    missions->Initialize();
    Dispatch<Common::AllManagersInitialized>();
  }
  void Unlock(DateTime when) {
    Start(when);
    GlobalSaveData::Level.SetAmount(31);
    Dispatch<Common::Midnight>();
  }
  // -1 means that the task isn't in the list, which 0 couldn't tell from a task without progress.
  static int Count(Type type) {
    for (const auto& task : Data::MissionTaskDataList)
      if (task.missionType == type) return task.completedAmount;
    return -1;
  }
  ~Missions() override {
    MissionEventRemoteConfig::MissionsActiveModel = 1;
    MissionEventRemoteConfig::MissionsActive = true;
  }
};

TEST_F(Missions, OpenDayByDayUntilMonday) {
  Unlock(March(4, 10));
  ASSERT_TRUE(missions->CanCompleteMission());
  EXPECT_EQ(Data::EndDate, March(9, 8));
  // The period began on Monday the 2nd, so on Wednesday steps 0, 1 and 2 are open and step 3 waits
  // for Thursday.
  EXPECT_TRUE(missions->AreStepTaskItemsUnlocked(2));
  EXPECT_FALSE(missions->AreStepTaskItemsUnlocked(3));
  EXPECT_EQ(missions->GetStepIndexToStartPopup(), 2);
  ASSERT_EQ(Data::MissionTaskDataList.size(), 5u);
  EXPECT_EQ(Data::TotalTargetPoint, 84);
}

// Model 1 runs from Monday 08:00 to the next Monday. Model 0 splits the week at Friday 08:00: on
// the 6th at 07:59 the period ends that same morning, at 08:00 a new one lasts until Monday the
// 9th, and Monday's lasts until Friday the 13th. The hour of the end already belongs to the next
// period.
TEST_F(Missions, PeriodsEndAtTheirHour) {
  const struct {
    int model;
    DateTime start, end;
  } cases[] = {{1, March(2, 7, 59), March(2, 8)}, {1, March(2, 8), March(9, 8)},  {0, March(6, 7, 59), March(6, 8)},
               {0, March(6, 8), March(9, 8)},     {0, March(9, 8), March(13, 8)}, {0, March(7, 12), March(9, 8)}};
  Start(March(1, 12));
  for (const auto& [model, start, end] : cases) {
    MissionEventRemoteConfig::MissionsActiveModel = model;
    Engine::Clock::Set(start);
    Data::Unlocked = true;
    missions->RestartEvent();
    EXPECT_EQ(Data::EndDate, end) << start.ToIso();
  }
}

/// There is no badge race here.
TEST_F(Missions, AskForNothingThatIsSwitchedOff) {
  DailyChallengeRemoteConfig::DailyChallengeAvailable = PreLevelPopupRemoteConfigs::PreLevelPopupIsActive = false;
  Unlock(March(4, 10));
  for (int week = 0; week < 3; ++week) {
    for (const Type type : {Type::CompleteDailyChallengeLevel, Type::ReachBadgeRacePoint, Type::UseAutoSeatBooster,
                            Type::UseBonusLifeBooster})
      EXPECT_EQ(Count(type), -1);
    EXPECT_EQ(Data::MissionTaskDataList.size(), 5u);
    missions->RestartEvent();
  }
  DailyChallengeRemoteConfig::DailyChallengeAvailable = PreLevelPopupRemoteConfigs::PreLevelPopupIsActive = true;
}

TEST_F(Missions, AVeryHardWinMovesFourOfThem) {
  Unlock(March(4, 10));
  // A list made by hand holds each type that the test asks about, whatever the event had chosen.
  Data::MissionTaskDataList.clear();
  for (const Type type : {Type::WinLevel, Type::WinVeryHardLevel, Type::WinLevelOnFirstTry, Type::WinStreak,
                          Type::WinHardLevel, Type::CompleteDailyChallengeLevel, Type::EarnCoin})
    Data::MissionTaskDataList.push_back({type, {5, 6}, {1, 1}});
  Data::WinStreakCount = 4;
  GlobalSaveData::TryCountOnLastSagaLevel = 1;
  // The saved streak of 4 becomes 5, and a try count of 1 makes this a win on the first try. A
  // very hard level doesn't count as a hard one.
  Dispatch<Common::GameplayFinishedCompletely>(
      LevelResultDataContainer{GameBaseType::StoryBased, true, LevelDifficulty::VeryHard});
  for (const Type type : {Type::WinLevel, Type::WinVeryHardLevel, Type::WinLevelOnFirstTry})
    EXPECT_EQ(Count(type), 1);
  EXPECT_EQ(Count(Type::WinStreak), 5);
  EXPECT_EQ(Count(Type::WinHardLevel), 0);
  // A daily challenge win moves its own task but neither the level count nor the streak, and the
  // lost league game doesn't break the streak.
  Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{GameBaseType::DailyChallenge, true});
  Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{GameBaseType::SeatLeague, false});
  EXPECT_EQ(Count(Type::CompleteDailyChallengeLevel), 1);
  EXPECT_EQ(Count(Type::WinLevel), 1);
  EXPECT_EQ(Count(Type::WinStreak), 5);
  GiveReward(ConsumableRewardData(ConsumableItemType::Gold, 250), {});
  EXPECT_EQ(Count(Type::EarnCoin), 250);
}

TEST_F(Missions, WhatWasReachedComesOnceAtTheEnd) {
  Unlock(March(4, 10));
  const auto set = Data::TaskSetId;
  // Far more calls than can have an effect: progress stops at the open days, and collecting steps
  // beyond them adds no points.
  for (int i = 0; i < 200; ++i) missions->CompleteNextMission();
  for (int task = 0; task < 5; ++task)
    for (int step = 0; step < 7; ++step) Dispatch<MissionEventTaskCollected>(task, step);
  // Three days are open: 36 points, and the first chest is reached.
  EXPECT_EQ(Data::CollectedPoint, 36);
  EXPECT_TRUE(missions->CanCollectChestReward(0));
  EXPECT_FALSE(missions->CanCollectChestReward(1));
  EXPECT_EQ(missions->CurrentPhase(), 1);
  // With its bound lowered to the 36 points in hand the second chest opens, so reaching the bound
  // exactly is enough.
  Data::MissionChestRewardDataList[1].point = 36;
  EXPECT_TRUE(missions->CanCollectChestReward(1));

  const auto gold = GlobalSaveData::Gold.Amount();
  // The period ended at 08:00, so this start pays what was reached and begins a new one; the start
  // at 10:00 finds nothing left to pay.
  Start(March(9, 9));
  EXPECT_GT(GlobalSaveData::Gold.Amount(), gold);
  EXPECT_EQ(Data::CollectedPoint, 0);
  EXPECT_NE(Data::TaskSetId, set);
  EXPECT_EQ(Data::EndDate, March(16, 8));
  const auto after = GlobalSaveData::Gold.Amount();
  Start(March(9, 10));
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), after);

  // Also where they were switched off meanwhile.
  Data::CollectedPoint = 36;
  Data::Save();
  MissionEventRemoteConfig::MissionsActive = false;
  Start(March(16, 9));
  const auto last = GlobalSaveData::Gold.Amount();
  EXPECT_GT(last, after);
  Start(March(16, 10));
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), last);
}

}  // namespace
}  // namespace Game
