/*
 * Drives one race after the other through a saved state: open to join, joined, running from the
 * first won level, waiting for the claim, and on to the next. Level results and the deadline push
 * it forward, and so do the popups through Joined and FullyFinishEvent. The state lives in static
 * save data, while the standings belong to the tournament manager, which StartEvent initializes
 * with the end date before it reads a rank.
 */
#include "features/badge_race/badge_race_event_manager.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/extensions.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "events/framework/event_analytics.h"
#include "events/framework/game_event_id.h"
#include "features/badge_race/badge_race_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {

COMPONENT(BadgeRaceEventManager)

using Engine::Dispatch;
using SDK::SaveManager;
using Config = BadgeRaceRemoteConfig;
using State = BadgeRaceEventState;

namespace {

constexpr EventAnalytics Analytics{"hat_race", "leaderboard"};
constexpr const CountedLevels& Levels = CountedLevels::StoryLeagueAndSeries;

}  // namespace

Game::GameEventID BadgeRaceEventManager::GameEventID() const { return Game::GameEventID::BadgeRace; }
GameEventType BadgeRaceEventManager::MultipliedEvent() const { return GameEventType::hat_race; }

// The start of the game

void BadgeRaceEventManager::SetConfigInitializations() { badgeRaceTournamentManager->OnRemoteConfigLoaded(); }

void BadgeRaceEventManager::Initialize() {
  BaseEventManager::Initialize();
  // A locked event has no race to restore; OnUnlocked begins its first one.
  if (Locked()) return;
  // It was only over on a clock that was ahead.
  if (IsWaitingForClaim() && raceEnd.Left() > Engine::TimeSpan()) ChangeState(State::OnGoing);
  if (IsEventOnGoingOrWaitingUserToFinish()) badgeRaceTournamentManager->Initialize(Save::EndDateUTCTime);
  // A finished race has no deadline to watch: it stays until the player claims it, however long
  // that takes.
  if (IsWaitingForClaim())
    badgeRaceTournamentManager->Finish();
  else
    raceEnd.Watch();
  Dispatch<BadgeRaceTournamentInitialized>();
}

void BadgeRaceEventManager::OnUnlocked() {
  // A save that is already past Locked keeps its race.
  if (!Is(State::Locked)) return;
  BeginRace();
  raceEnd.Watch();
}

void BadgeRaceEventManager::ChangeState(State to) {
  // Stored and saved before the signal goes out, so listeners that read the save data find the new
  // state.
  const State before = std::exchange(Save::CurrentState, to);
  Save::Save();
  Dispatch<BadgeRaceStatusChanged>(before, to);
}

// From race to race

void BadgeRaceEventManager::BeginRace() {
  SaveManager::SaveTogether([&] {
    const Engine::DateTime now = TimeManager::GetUtcTime();
    BadgeRaceConfigurationItem& race = Save::CurrentBadgeRaceConfigurationItem;
    race = Config::GetBadgeRaceConfiguration(now);
    Save::EndDateUTCTime = race.GetEndDate(now, Config::BadgeRaceStartUTCTime);
    // Counted back from the end, so a race looked up midway still gets its own first day: an end
    // on the 10th with a period of 3 days gives the 7th.
    Save::StartDate = Save::EndDateUTCTime.AddDays(-race.PeriodInDays());
    Save::LastJointEventId = 0;
    Save::CurrentMultiplierIndex = Save::AutoPopCount = Save::PlayedLevelCountAfterBadgeFinished = 0;
    // No step has the index -1, so the first look at a race counts as a change.
    Save::PreviouslyShownMultiplierIndex = -1;
    Save::BadgeRaceWeightedMultipliers.Clear();
    badgeRaceTournamentManager->Reset();
    // Comes last, so listeners find the new race complete in the save data.
    ChangeState(State::AvailableForJoining);
  });
}

void BadgeRaceEventManager::Joined() {
  // The join popup also calls this for its Continue button, when the player is already in; then
  // nothing changes.
  if (!IsEventJoinable()) return;
  ChangeState(State::JoinedButNotPlayedAny);
  raceEnd.Watch();
}

// Runs on the first won level after joining. The id and the standings are set first, because the
// analytics at the end send both.
void BadgeRaceEventManager::StartEvent() {
  // The start of the race serves as its id, so it is the same however late the first win comes.
  Save::LastJointEventId = Save::StartDate.UnixSeconds();
  badgeRaceTournamentManager->Initialize(Save::EndDateUTCTime);
  ChangeState(State::OnGoing);
  // Either branch sends a signal that opens a screen: the gift has its own popup, and without it
  // the race popup comes at once.
  if (Config::BadgeRaceEventInfiniteHealthActive && PlayerHealthRemoteConfigs::IsPlayerHealthEnabled)
    GiveInfiniteHealthOnStartEvent();
  else
    Dispatch<BadgeRaceStartedWithoutHealth>();
  Dispatch<BadgeRaceStarted>();
  Analytics.SendJoin(Save::LastJointEventId);
  const int rank = badgeRaceTournamentManager->GetPlayerRank();
  Analytics.Send(Save::LastJointEventId, {.mission = 1, .claimed = rank, .status = "start"});
}

void BadgeRaceEventManager::GiveInfiniteHealthOnStartEvent() {
  const RewardData lives = ConsumableRewardData(ConsumableItemType::Health,
                                                Config::BadgeRaceEventInfiniteHealthTime, CountType::Infinite);
  const DiffInfo why{DiffReason::badge_race, DiffReasonAction::badge_race_started, "health"};
  Dispatch<BadgeRaceRewardGiven>(badgeRaceStartTitle, GiveRewards({lives}, why, false), why);
}

void BadgeRaceEventManager::EndEvent() {
  if (IsEventOnGoing()) {
    // The bots catch up first, so that the rank sent with "finished" counts their latest scores.
    badgeRaceTournamentManager->UpdateBotScores();
    SendGameEvent("finished");
    badgeRaceTournamentManager->Finish();
    ChangeState(State::WaitingForClaimReward);
    badgeRaceTournamentManager->Complete();
    Dispatch<CollectionElementFinished>(CollectionElementUnlockType::BadgeRaceFinish,
                                        badgeRaceTournamentManager->GetPlayerRank());
    return;
  }
  // Read before BeginRace, which overwrites the state. Who joined without a win is carried over
  // into the next race; for the others it is open to join.
  const bool staysJoined = IsEventJoinedButNotPlayed();
  BeginRace();
  if (staysJoined)
    Joined();
  else
    raceEnd.Watch();
}

void BadgeRaceEventManager::CorrectEnd() {
  const Engine::DateTime now = TimeManager::GetUtcTime();
  const int startHour = Config::BadgeRaceStartUTCTime;
  // The saved end and the one of the tournament have to agree, so both get the new date. The saved
  // race and its start date stay.
  Save::EndDateUTCTime = Config::GetBadgeRaceConfiguration(now).GetEndDate(now, startHour);
  badgeRaceTournamentManager->CorrectFinishDate(Save::EndDateUTCTime);
}

// Levels

void BadgeRaceEventManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  if (!Levels.Contain(result)) return;
  SaveManager::SaveTogether([&] {
    if (IsWaitingForClaim()) ++Save::PlayedLevelCountAfterBadgeFinished;
    // This sets the state to OnGoing, so the same win passes the next check and earns badges. A
    // loss before the first win costs nothing.
    if (IsEventJoinedButNotPlayed() && result.isSuccess) StartEvent();
    if (IsEventOnGoing() && result.isSuccess) CountWin(result);
    if (IsEventOnGoing() && !result.isSuccess) ResetMultiplier();
    Save::Save();
  });
}

void BadgeRaceEventManager::OnGameIsClosedOrCrashedOnGameplay() {
  // Leaving a counted level this way is treated as a loss.
  if (IsEventOnGoing() && Levels.ContainLast()) ResetMultiplier();
}

void BadgeRaceEventManager::CountWin(const LevelResultDataContainer& result) {
  ++Save::BadgeRaceEventWinStreakCount;
  // Read before the multiplier steps up, so a win pays at the step it was played with: difficulty
  // 2, multiplier 3 and booster 2 make 12 badges.
  const int badges = DifficultyMultiplier(result.levelDifficulty) * Save::GetCurrentMultiplier() *
                     MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount();
  Dispatch<Common::ProgressEarned>(
      ProgressSignalMeta{ProgressItemType::Badge, badges},
      DiffInfo{DiffReason::level_end, DiffReasonAction::level_end_next, result.levelId, result.levelIndex});
  IncreaseMultiplier(1);
  // After the step up, so the tally is for the multiplier that the next level is played with.
  ++Save::BadgeRaceWeightedMultipliers[Save::GetCurrentMultiplier()];
}

void BadgeRaceEventManager::IncreaseMultiplier(int steps) {
  const int last = static_cast<int>(Save::CurrentBadgeRaceConfigurationItem.MultiplierArray().size()) - 1;
  const int before = Save::CurrentMultiplierIndex;
  // With five steps last is 4: a win at 4 stays there. For an empty array last is -1, and std::max
  // lifts the bound to 0, since std::clamp needs an upper bound that is not below the lower.
  Save::CurrentMultiplierIndex = std::clamp(before + steps, 0, std::max(0, last));
  Save::Save();
  if (Save::CurrentMultiplierIndex > before) SendGameEvent("multiplier_increase");
}

void BadgeRaceEventManager::ResetMultiplier() {
  // The old index is kept, so that a loss at the first step sends no event.
  const int before = std::exchange(Save::CurrentMultiplierIndex, 0);
  Save::BadgeRaceEventWinStreakCount = 0;
  ++Save::BadgeRaceWeightedMultipliers[Save::GetCurrentMultiplier()];
  Save::Save();
  if (before > 0) SendGameEvent("multiplier_reset");
}

// The prize

void BadgeRaceEventManager::FullyFinishEvent() {
  if (!IsWaitingForClaim()) return;
  SaveManager::SaveTogether([&] {
    Dispatch<BadgeRaceEnded>();
    const int rank = badgeRaceTournamentManager->GetPlayerRank();
    if (const ChestData* reward = badgeRaceTournamentManager->GetRewardByRank(rank)) {
      GrantReward(*reward, rank);
      SendGameEvent("claimed");
    }
    // Only now, after the rank, the reward and the analytics have been used: this resets the
    // tournament and sets the event id to 0, which GrantReward writes into its reason.
    BeginRace();
    Joined();
  });
  Dispatch<BadgeRaceFullyFinished>();
}

void BadgeRaceEventManager::GrantReward(const ChestData& reward, int rank) {
  const DiffInfo why{DiffReason::badge_race_completed, DiffReasonAction::badge_race_completed_claim,
                     std::to_string(Save::LastJointEventId), rank};
  const std::vector<RewardData>& slots = reward.chestRewardData.slots;
  if (slots.empty()) return;
  // A single consumable is given directly with its own signal; everything else goes out as a
  // chest.
  if (slots.size() == 1 && slots.front().IsConsumable()) {
    Dispatch<Common::RewardGiven>(badgeRaceFinishTitle, GiveRewards({slots.front()}, why, false), why);
    return;
  }
  // The title is set on a copy, since the reward comes in as const.
  ChestData chest = reward;
  chest.chestRewardData.titleLocTerm = badgeRaceFinishTitle;
  ChestManager::GiveChest(chest, why);
}

void BadgeRaceEventManager::SendGameEvent(std::string_view status) const {
  Analytics.Send(Save::LastJointEventId, {.mission = Save::GetCurrentMultiplier(),
                                          .claimed = badgeRaceTournamentManager->GetPlayerRank(),
                                          .total = badgeRaceTournamentManager->GetCurrentScore(),
                                          .status = status});
}

}  // namespace Game
