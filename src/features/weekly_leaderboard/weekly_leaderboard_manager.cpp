#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"

#include "app/app_log.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "app/analytics/tallybird_event_helper.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "app/level_result.h"

namespace Game {

REMOTE_CLASS(WeeklyLeaderboardRemoteConfig)
SAVED_CLASS(WeeklyLeaderboardSaveData)
COMPONENT(WeeklyLeaderboardManager)

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;
using Save = WeeklyLeaderboardSaveData;
using Week = WeeklyLeaderboardState;
using SDK::SaveManager;

namespace {

constexpr int DaysOfWeek = 7, Monday = 1;
constexpr const char* EventType = "weekly_leaderboard";

}  // namespace

void WeeklyLeaderboardManager::OnCreate() {
  Listen<GameplayFinishedCompletely>(&WeeklyLeaderboardManager::OnGameplayFinishedCompletely);
  Listen<UserBackToThePast>([this] {
    if (State() == Week::OnGoing) CorrectEndTime();
  });
}

void WeeklyLeaderboardManager::OnRemoteConfigLoaded() {
  tournamentManager->OnRemoteConfigLoaded();
  unlockLevel = UnlockConditions().AmountOf(UnlockConditionType::StoryLevel);
}

void WeeklyLeaderboardManager::Initialize() {
  if (!Available()) {
    ChangeState(Week::NotAvailable);
  } else if (Locked()) {
    ChangeState(Week::Locked);
    Dispatch<AddUnlockable>(this);
  } else {
    switch (State()) {
      case Week::NotAvailable:
        ChangeState(Week::AvailableForJoining);
        StartEvent();
        break;
      case Week::AvailableForJoining:
        if (Save::NotifyForUnlock == NotifyState::None) AnnounceUnlock();
        if (Save::NotifyForUnlock == NotifyState::Notified) StartEvent();
        break;
      case Week::OnGoing:
        CorrectEndTime();
        RunWeek();
        break;
      case Week::Completed:
        tournamentManager->Initialize(Save::EndDate);
        tournamentManager->Finish();
        break;
      default:
        break;
    }
  }
  Dispatch<WeeklyLeaderboardInitialized>();
}

// Locked and unlocked

UnlockConditionsToBeOrd WeeklyLeaderboardManager::UnlockConditions() const {
  return UnlockConditionsToBeOrd::FromJson(WeeklyLeaderboardRemoteConfig::WeeklyLeaderboardEventUnlockConditionsJson);
}

void WeeklyLeaderboardManager::Unlock() {
  Save::IsUnlocked = true;
  Dispatch<LockChanged>(this);
  ChangeState(Week::AvailableForJoining);
}

void WeeklyLeaderboardManager::Lock() {
  Save::IsUnlocked = false;
  Dispatch<LockChanged>(this);
}

void WeeklyLeaderboardManager::AnnounceUnlock() {
  Save::NotifyForUnlock = NotifyState::Notify;
  SaveManager::SaveField(&Save::NotifyForUnlock);
  Dispatch<WeeklyLeaderboardUnlocked>();
}

void WeeklyLeaderboardManager::SetAsUnlockNotified() {
  Save::NotifyForUnlock = NotifyState::Notified;
  SaveManager::SaveField(&Save::NotifyForUnlock);
}

// From state to state

void WeeklyLeaderboardManager::StartEvent() {
  if (State() == Week::AvailableForJoining) ChangeState(Week::OnGoing);
}

void WeeklyLeaderboardManager::RestartEvent() {
  if (State() == Week::Completed) ChangeState(Week::OnGoing);
}

void WeeklyLeaderboardManager::SetState(Week to) {
  const Week before = std::exchange(Save::State, to);
  if (before != to) Dispatch<WeeklyLeaderboardStateChanged>(before, to);
}

void WeeklyLeaderboardManager::ChangeState(Week to) {
  if (to == State()) return;
  SaveManager::SaveTogether([&] {
    switch (to) {
      case Week::None:
        break;
      case Week::NotAvailable:
      case Week::Locked:
        if (State() >= Week::AvailableForJoining) tournamentManager->Reset();
        SetState(to);
        break;
      case Week::AvailableForJoining:
        if (State() == Week::Completed) ResetData();
        SetState(to);
        if (Save::NotifyForUnlock == NotifyState::None) AnnounceUnlock();
        break;
      case Week::OnGoing:
        BeginWeek();
        break;
      case Week::Completed:
        if (State() != Week::OnGoing)
          return AppLog::Error(Engine::Format("Only OnGoing state can change to Completed. Current state is {0}",
                                              NameOf(State())),
                               "ChangeState");
        Dispatch<WeeklyLeaderboardTournamentFinished>(tournamentManager->GetPlayerRank());
        tournamentManager->Finish();
        SetState(to);
        SendEvent(tournamentManager->GetPlayerRank(), tournamentManager->GetCurrentScore(),
                  tournamentManager->GetHighestScore(), "finished");
        break;
    }
    SaveManager::SaveClass<Save>();
  });
}

void WeeklyLeaderboardManager::ResetData() {
  Save::StartDate = Save::EndDate = DateTime::Min;
  Save::IsRewardGiven = false;
  tournamentManager->Reset();
}

// A week

void WeeklyLeaderboardManager::BeginWeek() {
  if (State() == Week::Completed) {
    ResetData();
    SetState(Week::AvailableForJoining);
  }
  SetupEndTime();
  tournamentManager->Initialize(Save::EndDate);
  TallybirdEventHelper::SendGameEventJoinEvent(EventId(), EventJoinType::auto_, EventType);
  SendEvent(0, 0, 0, "start");
  SetState(Week::OnGoing);
  finishChecker = StartRoutine(WaitForEnd());
}

void WeeklyLeaderboardManager::SetupEndTime() {
  const DateTime now = TimeManager::GetUtcTime();
  const DateTime reset = now.Date() + TimeSpan::Hours(TimeManagerHelper::LiveOpsEventResetHour);
  const int sinceMonday = (now.DayOfWeek() + DaysOfWeek - Monday) % DaysOfWeek;
  Save::EndDate = sinceMonday == 0 && now < reset ? reset : reset.AddDays(DaysOfWeek - sinceMonday);
  Save::StartDate = Save::EndDate.AddDays(-DaysOfWeek);
}

// A week that began on a wrong clock would otherwise last until that clock is right.
void WeeklyLeaderboardManager::CorrectEndTime() {
  if (Save::EndDate - TimeManager::GetUtcTime() <= TimeSpan::Days(DaysOfWeek)) return;
  SetupEndTime();
  SaveManager::SaveClass<Save>();
  tournamentManager->CorrectFinishDate(Save::EndDate);
}

void WeeklyLeaderboardManager::RunWeek() {
  tournamentManager->Initialize(Save::EndDate);
  finishChecker = StartRoutine(WaitForEnd());
}

Engine::Task<> WeeklyLeaderboardManager::WaitForEnd() {
  while (State() == Week::OnGoing && TimeManager::GetUtcTime() <= Save::EndDate) co_await Engine::UnscaledSeconds(1);
  if (State() != Week::OnGoing) co_return;
  tournamentManager->UpdateBotScores();
  ChangeState(Week::Completed);
}

void WeeklyLeaderboardManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  const bool counts = result.gameBaseType == GameBaseType::StoryBased || result.gameBaseType == GameBaseType::SeatLeague;
  if (!Available() || Locked() || !result.isSuccess || !counts || State() != Week::OnGoing) return;
  Dispatch<ProgressEarned>(
      ProgressSignalMeta{ProgressItemType::WeeklyLeaderboard, 1},
      DiffInfo{DiffReason::level_end, DiffReasonAction::level_end_next, result.levelId, result.levelIndex});
}

// Its end

bool WeeklyLeaderboardManager::HasRewardToClaim() const {
  return State() == Week::Completed && !Save::IsRewardGiven && tournamentManager->HasPlayerReward();
}

std::vector<RewardData> WeeklyLeaderboardManager::GiveRewards() {
  if (!HasRewardToClaim()) return {};
  const int rank = tournamentManager->GetPlayerRank();
  const std::vector<RewardData> rewards = tournamentManager->GetCurrentReward()->chestRewardData.slots;
  SaveManager::SaveTogether([&] {
    Save::IsRewardGiven = true;
    SaveManager::SaveField(&Save::IsRewardGiven);
    for (const RewardData& reward : rewards)
      GiveReward(RewardSignalMeta(reward, true),
                 DiffInfo{DiffReason::weekly_leaderboard_completed, DiffReasonAction::weekly_leaderboard_reward_claimed,
                          std::to_string(EventId()), rank});
  });
  SendEvent(rank, tournamentManager->GetCurrentScore(), tournamentManager->GetHighestScore(), "claimed");
  return rewards;
}

std::int64_t WeeklyLeaderboardManager::EventId() const { return Save::StartDate.UnixSeconds(); }

void WeeklyLeaderboardManager::SendEvent(int mission, int claimed, int total, const std::string& status) const {
  TallybirdEventHelper::SendGameEventEvent({.eventId = EventId(),
                                            .eventType = EventType,
                                            .joinType = EventJoinType::auto_,
                                            .missionId = mission,
                                            .missionType = "leaderboard",
                                            .claimedMissions = claimed,
                                            .totalMissions = total,
                                            .missionStatus = status});
}

}  // namespace Game
