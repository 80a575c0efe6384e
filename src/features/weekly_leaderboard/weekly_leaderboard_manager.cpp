/*
 * Runs the weekly leaderboard as a state machine whose state, dates and reward flag are saved.
 * Initialize picks up the saved state at start; later moves go through ChangeState, which does the
 * work of the target state and then saves. SetState only writes the state and signals the change.
 * The tournament manager keeps scores, rank and rewards, and gets the end date before a week runs
 * or is finished. When the week is over the reward can be claimed, and RestartEvent leads into the
 * next one.
 */
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"

#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "events/framework/event_analytics.h"
#include "events/framework/event_claims.h"
#include "events/framework/event_times.h"
#include "events/framework/game_event_id.h"
#include "features/weekly_leaderboard/weekly_leaderboard_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {

REMOTE_CLASS(WeeklyLeaderboardRemoteConfig)
SAVED_CLASS(WeeklyLeaderboardSaveData)
COMPONENT(WeeklyLeaderboardManager)

const KnownItem points({ProgressItemType::WeeklyLeaderboard, &GlobalSaveData::WeeklyLeaderboardItem,
                        DiffItemId::weekly_leaderboard});

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;
using Save = WeeklyLeaderboardSaveData;
using Week = WeeklyLeaderboardState;
using SDK::SaveManager;

namespace {

constexpr int DaysOfWeek = 7, Monday = 1;
constexpr EventAnalytics Analytics{"weekly_leaderboard", "leaderboard"};

}  // namespace

Game::GameEventID WeeklyLeaderboardManager::GameEventID() const { return Game::GameEventID::WeeklyChallenge; }

void WeeklyLeaderboardManager::SetConfigInitializations() { tournamentManager->OnRemoteConfigLoaded(); }

void WeeklyLeaderboardManager::OnRemoteConfigLoaded() {
  unlockLevel = UnlockConditions().AmountOf(UnlockConditionType::StoryLevel);
}

void WeeklyLeaderboardManager::Initialize() {
  // The game was closed before the player heard of it.
  const bool isUntold = State() >= Week::AvailableForJoining && Save::NotifyForUnlock != NotifyState::Notified;
  // isUntold has to be read before this. The move to AvailableForJoining can announce the unlock
  // itself, and a later reading would find it still untold and announce it twice.
  if (Available()) Locked() ? ChangeState(Week::Locked) : GoOn();
  // The state is asked again, since the line above may have locked the leaderboard.
  if (isUntold && State() >= Week::AvailableForJoining) AnnounceUnlock();
  BaseEventManager::Initialize();
  Dispatch<WeeklyLeaderboardInitialized>();
}

void WeeklyLeaderboardManager::GoOn() {
  // It was only over on a clock that was ahead.
  if (State() == Week::Completed && !Save::IsRewardGiven && weekEnd.Left() > TimeSpan()) SetState(Week::OnGoing);
  switch (State()) {
    case Week::NotAvailable:  // as earlier versions saved it while it was switched off
      ChangeState(Week::AvailableForJoining);
      [[fallthrough]];
    case Week::AvailableForJoining:
      // Coming from NotAvailable, one call thus passes two states and ends in a running week.
      StartEvent();
      break;
    case Week::OnGoing:
      // The saved end date is used, so a restart goes on with the same week instead of setting a
      // new one.
      tournamentManager->Initialize(Save::EndDate);
      weekEnd.Watch();
      break;
    case Week::Completed:
      tournamentManager->Initialize(Save::EndDate);
      // The week was finished before, but the tournament has to be brought there again after a
      // restart. ChangeState isn't used, so the result isn't sent a second time.
      tournamentManager->Finish();
      break;
    default:
      break;
  }
}

// The first week

void WeeklyLeaderboardManager::AnnounceUnlock() {
  // Stays at Notify until SetAsUnlockNotified is called; if the game is closed before that,
  // Initialize announces again.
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
  // Only a completed week can be followed by a new one; in any other state the call does nothing.
  if (State() == Week::Completed) ChangeState(Week::OnGoing);
}

void WeeklyLeaderboardManager::SetState(Week to) {
  // The new state is written before the signal goes out, so listeners that read it see the same as
  // their arguments say. Setting the same state again is silent.
  const Week before = std::exchange(Save::State, to);
  if (before != to) Dispatch<WeeklyLeaderboardStateChanged>(before, to);
}

void WeeklyLeaderboardManager::ChangeState(Week to) {
  if (to == State()) return;
  // The steps below save several fields of their own, so they are grouped with the class save at
  // the end.
  SaveManager::SaveTogether([&] {
    switch (to) {
      case Week::None:
      // Nobody is moved to these two: the state stays as it was.
      case Week::NotAvailable:
        break;
      case Week::Locked:
        // From here on a tournament may exist, which must not outlive the lock.
        if (State() >= Week::AvailableForJoining) tournamentManager->Reset();
        SetState(to);
        break;
      case Week::AvailableForJoining:
        // Coming from a completed week, its dates, reward flag and tournament have to go before
        // anyone can join.
        if (State() == Week::Completed) ResetData();
        SetState(to);
        // Only a player who was never told gets the announcement; a later return to this state is
        // quiet.
        if (Save::NotifyForUnlock == NotifyState::None) AnnounceUnlock();
        break;
      case Week::OnGoing:
        BeginWeek();
        break;
      case Week::Completed:
        // The return leaves the lambda, so a refused change isn't saved either.
        if (State() != Week::OnGoing)
          return AppLog::Error(
              Engine::Format("Only OnGoing state can change to Completed. Current state is {0}", NameOf(State())),
              "ChangeState");
        // The signal with the rank goes out while the state is still OnGoing; the change itself is
        // signalled after Finish.
        Dispatch<WeeklyLeaderboardTournamentFinished>(tournamentManager->GetPlayerRank());
        tournamentManager->Finish();
        SetState(to);
        SendResult("finished");
        break;
    }
    SaveManager::SaveClass<Save>();
  });
}

// Doesn't save by itself: it is called inside ChangeState, which saves at its end.
void WeeklyLeaderboardManager::ResetData() {
  Save::StartDate = Save::EndDate = DateTime::Min;
  Save::IsRewardGiven = false;
  tournamentManager->Reset();
}

// A week

void WeeklyLeaderboardManager::BeginWeek() {
  // After a completed week the state passes through AvailableForJoining, so listeners see two
  // changes, to it and then to OnGoing.
  if (State() == Week::Completed) {
    ResetData();
    SetState(Week::AvailableForJoining);
  }
  // Must come first, as the tournament needs the end date and the analytics take their event id
  // from the start date.
  SetupEndTime();
  tournamentManager->Initialize(Save::EndDate);
  Analytics.SendJoin(EventId());
  Analytics.Send(EventId(), {.status = "start"});
  // Set only when the dates and the tournament are ready, because its signal may make listeners
  // read them.
  SetState(Week::OnGoing);
  weekEnd.Watch();
}

void WeeklyLeaderboardManager::SetupEndTime() {
  // The start is counted back from the end: a week that ends on Monday the 15th starts on Monday
  // the 8th, even if the player joins on Thursday. So the start date, and the event id with it,
  // doesn't depend on the moment of joining.
  Save::EndDate = EventTimes::NextWeekday(Monday);
  Save::StartDate = Save::EndDate.AddDays(-DaysOfWeek);
}

void WeeklyLeaderboardManager::CorrectEndTime() {
  SetupEndTime();
  SaveManager::SaveClass<Save>();
  // The running tournament only gets a new finish date; initializing or resetting it is left to
  // the changes of state.
  tournamentManager->CorrectFinishDate(Save::EndDate);
}

void WeeklyLeaderboardManager::FinishWeek() {
  // The bots need their last scores before ChangeState reads the player's rank, or the final place
  // could be wrong.
  tournamentManager->UpdateBotScores();
  ChangeState(Week::Completed);
}

void WeeklyLeaderboardManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  // Lost levels, and levels of kinds that aren't counted, bring nothing, and neither does a win
  // outside a running week.
  if (!IsEventOnGoing() || !result.isSuccess || !CountedLevels::StoryAndLeague.Contain(result)) return;
  // Each counted win is worth one point. It is reported as a signal like other progress, with the
  // level as its reason.
  Dispatch<ProgressEarned>(
      ProgressSignalMeta{ProgressItemType::WeeklyLeaderboard, 1},
      DiffInfo{DiffReason::level_end, DiffReasonAction::level_end_next, result.levelId, result.levelIndex});
}

// Its end

bool WeeklyLeaderboardManager::HasRewardToClaim() const {
  return State() == Week::Completed && !Save::IsRewardGiven && tournamentManager->HasPlayerReward();
}

std::vector<RewardData> WeeklyLeaderboardManager::GiveRewards() {
  // Also guards the lines below, which use the current reward without asking whether there is one.
  if (!HasRewardToClaim()) return {};
  const int rank = tournamentManager->GetPlayerRank();
  // A copy, as it is still returned after the claim.
  const std::vector<RewardData> rewards = tournamentManager->GetCurrentReward()->chestRewardData.slots;
  // Gets the flag that HasRewardToClaim reads, so a claimed week gives nothing on a second call.
  EventClaims::Claim(Save::IsRewardGiven, [&] {
    for (const RewardData& reward : rewards)
      GiveReward(RewardSignalMeta(reward, true),
                 DiffInfo{DiffReason::weekly_leaderboard_completed,
                          DiffReasonAction::weekly_leaderboard_reward_claimed, std::to_string(EventId()), rank});
  });
  SendResult("claimed");
  return rewards;
}

// The start of the week in seconds since 1970, so each week has its own id and keeps it over
// restarts.
std::int64_t WeeklyLeaderboardManager::EventId() const { return Save::StartDate.UnixSeconds(); }

void WeeklyLeaderboardManager::SendResult(std::string_view status) const {
  // The general fields carry leaderboard values here: mission is the rank, claimed the current
  // score and total the highest score.
  Analytics.Send(EventId(), {.mission = tournamentManager->GetPlayerRank(),
                             .claimed = tournamentManager->GetCurrentScore(),
                             .total = tournamentManager->GetHighestScore(),
                             .status = status});
}

}  // namespace Game
