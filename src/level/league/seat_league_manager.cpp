/*
 * Carries a league through its states: Available once ManageActivity opens it, Started when the
 * player joins, Ended, and None again when the prize is claimed. The state lives in a static save
 * class that the controller and the popups read directly. SetStatus saves a new status and sends
 * the signals; only ResetLeague goes past it, and its callers signal the return to None. The
 * deadline, HaltLeague and a remote switch-off all end a league through StartFinishProcess. Ranks
 * and scores are kept by the tournament manager.
 */
#include "level/league/seat_league_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/chest_type.h"
#include "app/defaults_queue.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "app/version.h"
#include "engine/data/register.h"
#include "engine/net/network.h"
#include "events/framework/event_times.h"
#include "level/core/gameplay_signals.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

REMOTE_CLASS(SeatLeagueRemoteConfig)
SAVED_CLASS(SeatLeagueSaveData)
COMPONENT(SeatLeagueManager)

using Config = SeatLeagueRemoteConfig;
using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;
using Save = SeatLeagueSaveData;
using SDK::SaveManager;
using Status = LeagueStatus;

namespace {

// At least one day, whatever is configured.
TimeSpan Period() { return TimeSpan::Days(std::max(1, Config::SeatLeaguePeriodInDays)); }

ChestType ChestOfRank(int rank) {
  switch (rank) {
    case 1:
      return ChestType::GoldMedalGiftBox;
    case 2:
      return ChestType::SilverMedalGiftBox;
    case 3:
      return ChestType::BronzeMedalGiftBox;
    default:
      return ChestType::PredefinedGiftBox;
  }
}

// At the finish the mission number carries the player's rank and the claimed count the score; a
// join sends 0 for both.
void SendEvent(const std::string& type, int mission, int claimed) {
  TallybirdEventHelper::SendGameEventEvent({.eventType = "seat_league",
                                            .joinType = EventJoinType::click,
                                            .missionId = mission,
                                            .missionType = type,
                                            .claimedMissions = claimed});
}

}  // namespace

// Text that cannot be parsed gives the same moment as the default text. The result is marked as
// UTC because it is compared with UTC time.
DateTime SeatLeagueRemoteConfig::GetStartDate() {
  const auto parsed = DateTime::Parse(SeatLeagueStartDate, "dd/MM/yyyy HH:mm");
  return parsed.value_or(DateTime(2024, 11, 18, 8)).WithKind(DateTime::Kind::Utc);
}

void SeatLeagueManager::OnCreate() {
  Listen<ProgressEarned>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::SeatLeagueLevel) CountWonLevel();
  });
  // A switch-off that arrives while the game runs ends the league then, without waiting for the
  // next Initialize.
  Listen<RemoteConfigRefetchApplied>(&SeatLeagueManager::EndWhenSwitchedOff);
}

// The queue

void SeatLeagueManager::OnRemoteConfigLoaded() {
  StoryBasedManager::OnRemoteConfigLoaded();
  // Runs once when the reset is first seen; the flag keeps later loads from overwriting the total
  // with the count of one league. Say 12 levels are won: 12 is kept, the next league starts from
  // 0, and 3 more wins make the counts 3 and 15. When the reset is switched off, RestoreProgress
  // takes up the 15.
  if (Config::SeatLeagueProgressReset && !Save::IsLastProgressionSavedBeforeReset) {
    Save::LevelCountBeforeReset = Save::CompletedLevelCount;
    Save::IsLastProgressionSavedBeforeReset = true;
    SaveManager::SaveClass<Save>();
  }
  seatLeagueTournamentManager->OnRemoteConfigLoaded();
}

StoryBasedManager::RemoteQueue SeatLeagueManager::Remote() const {
  return {Config::SeatLeagueLevelQueueJson, Config::SeatLeagueHardTagLevels, Config::SeatLeagueVeryHardTagLevels,
          Config::SeatLeagueABLevelOverridesJson};
}

// A league goes on with the levels that it began with.
std::string SeatLeagueManager::OwnQueueJson() const {
  DefaultQueueWithId saved;
  // Every condition must hold; FromJsonText fills saved before its queue is looked at. Empty or
  // unreadable text falls back to the base class's queue.
  const bool goesOn = Save::Status == Status::Started && !Save::CurrentLeagueQueue.empty() &&
                      Engine::FromJsonText(Save::CurrentLeagueQueue, saved) && !saved.queue.empty();
  return goesOn ? Save::CurrentLeagueQueue : StoryBasedManager::OwnQueueJson();
}

int SeatLeagueManager::LevelNumberAt(int position) const {
  // The queue starts over at its end: with 50 levels, position 49 is level 50 and position 50 is
  // level 1. An empty queue or a negative position gives 0, which is no level's number.
  return queue.empty() || position < 0 ? 0 : position % TotalLevelCount() + 1;
}

int SeatLeagueManager::GetWinProgressAmount(LevelDifficulty difficulty) const {
  switch (difficulty) {
    case LevelDifficulty::Normal:
      return Config::SeatLeagueNormalLvlCrownReward;
    case LevelDifficulty::Hard:
      return Config::SeatLeagueHardLvlCrownReward;
    case LevelDifficulty::VeryHard:
      return Config::SeatLeagueVeryHardLvlCrownReward;
  }
  // A difficulty that no case names still earns one crown.
  return 1;
}

int SeatLeagueManager::GetRewardAmountByLevelDifficulty() const {
  switch (GetLevelDifficulty()) {
    case LevelDifficulty::Normal:
      return Config::SeatLeagueNormalLevelCoinReward;
    case LevelDifficulty::Hard:
      return Config::SeatLeagueHardLevelCoinReward;
    case LevelDifficulty::VeryHard:
      return Config::SeatLeagueVeryHardLevelCoinReward;
  }
  return 1;
}

// Both counts rise with each win, reset or not, so that LevelCountBeforeReset stays a running
// total.
void SeatLeagueManager::CountWonLevel() {
  ++Save::CompletedLevelCount;
  ++Save::LevelCountBeforeReset;
  SaveManager::SaveClass<Save>();
}

void SeatLeagueManager::GoToLevel(int number) {
  // Level 5 means 4 won levels; a number below 1 leads to the first level.
  Save::CompletedLevelCount = std::max(0, number - 1);
  SaveManager::SaveField(&Save::CompletedLevelCount);
}

// What there is now

bool SeatLeagueManager::Active() { return Config::SeatLeagueAvailable && Save::Status != Status::None; }
// Narrower than Active, which also holds before joining and while a prize waits.
bool SeatLeagueManager::IsStarted() const { return Config::SeatLeagueAvailable && Save::Status == Status::Started; }
GameEventType SeatLeagueManager::MultipliedEvent() const { return GameEventType::seat_league; }

// A league not yet joined can be left. After joining it depends on the start reason: one opened
// because all levels were completed has to be played to its end.
bool SeatLeagueManager::CanHalt() const {
  return Save::Status == Status::Available ||
         (IsStarted() && Save::StartReason != SeatLeagueStartReason::AllLevelsCompleted);
}

bool SeatLeagueManager::IsUpdateRequired() const {
  return Active() && CanHalt() && IsBuildOlderThan(Config::SeatLeagueForceUpdateBuildVersion);
}

bool SeatLeagueManager::EndCondition() const {
  // At the very moment of EndDate the league still runs.
  return !Config::SeatLeagueAvailable || Save::EndDate < TimeManager::GetUtcTime();
}

bool SeatLeagueManager::HasConnection() { return Engine::Network::IsReachable(); }

// From league to league

/// Whoever is in a league or may join one is told apart from those in the story.
void SeatLeagueManager::TellAnalytics() {
  const bool isIn = Save::Status == Status::Available || Save::Status == Status::Started;
  if (auto* analytics = SDK::MarketingSDK::Analytics())
    analytics->SetUserProperty("InSeatLeague", isIn ? "true" : "false");
}

void SeatLeagueManager::Initialize() {
  TellAnalytics();
  if (Save::Status == Status::None) return;
  // A league that is only open has no tournament yet; OnLeagueStart sets it up on joining.
  if (Save::Status != Status::Available) seatLeagueTournamentManager->Initialize(Save::EndDate);
  // The prize still waits for FullyFinishLeague, so there is no deadline left to watch.
  if (Save::Status == Status::Ended) return seatLeagueTournamentManager->Finish();
  leagueEnd.Watch(Period());
  // Comes after Watch, because ending the league stops the deadline; the other way round the watch
  // would outlive the league.
  EndWhenSwitchedOff();
}

void SeatLeagueManager::EndWhenSwitchedOff() {
  if (!Config::SeatLeagueAvailable) StartFinishProcess();
}

void SeatLeagueManager::SetStatus(Status to) {
  const Status before = std::exchange(Save::Status, to);
  // Setting the same status again neither saves nor signals.
  if (before == to) return;
  SaveManager::SaveField(&Save::Status);
  TellAnalytics();
  if (to == Status::Ended) {
    // The status is already Ended here, so OwnQueueJson no longer holds on to the league's saved
    // queue.
    StoryBasedManager::OnRemoteConfigLoaded();
    SendEvent("finish", seatLeagueTournamentManager->GetPlayerRank(),
              seatLeagueTournamentManager->GetCurrentScore());
    Dispatch<SeatLeagueEnded>();
  } else if (to == Status::Started) {
    // Done before the signal, so that listeners find the tournament set up and the queue saved.
    OnLeagueStart();
    Dispatch<SeatLeagueStarted>();
    SendEvent("join", 0, 0);
  } else if (to == Status::Available) {
    Dispatch<SeatLeagueBecomeAvailable>();
  }
  Dispatch<SeatLeagueStatusChanged>(before, to);
}

void SeatLeagueManager::ManageActivity(SeatLeagueStartReason reason) {
  // A league that is open, joined or unclaimed keeps its end date and start reason.
  if (Save::Status != Status::None) return;
  if (!Config::SeatLeagueAvailable || TimeManager::GetUtcTime() < Config::GetStartDate())
    return Dispatch<SeatLeagueNotAvailable>();
  // End date and reason are saved before SetStatus, which saves only the status field and then
  // signals to listeners that may read them. The deadline is watched last, when there is a date to
  // watch.
  SetEndDate();
  Save::StartReason = reason;
  SaveManager::SaveClass<Save>();
  SetStatus(Status::Available);
  leagueEnd.Watch(Period());
}

void SeatLeagueManager::SetEndDate() {
  // Reckoned from the configured start and the period; the moment of opening is not passed in.
  Save::EndDate = EventTimes::EndOfPeriod(Config::GetStartDate(), Config::SeatLeaguePeriodInDays);
}

void SeatLeagueManager::CorrectEndDate() {
  SetEndDate();
  SaveManager::SaveClass<Save>();
  // The tournament was given its own finish date, which has to move along.
  seatLeagueTournamentManager->CorrectFinishDate(Save::EndDate);
}

bool SeatLeagueManager::TryStartLeague() {
  if (Save::Status != Status::Available) return false;
  // SetStatus runs OnLeagueStart, so the status, progress and queue of the new league are saved
  // together.
  SaveManager::SaveTogether([this] { SetStatus(Status::Started); });
  return true;
}

namespace {

/// The story's next level is drawn as if none of the league's had been lost.
void ForgetCycles() {
  StoryBasedLevelSaveData::LevelCycleCount = 0;
  SaveManager::SaveField(&StoryBasedLevelSaveData::LevelCycleCount);
}

}  // namespace

// A joined league is left in Ended, where its prize can still be claimed; one not joined goes
// straight to None.
void SeatLeagueManager::HaltLeague() {
  GlobalSaveData::RemoveIdFromLevelAttemptCountsWithoutPlayOn(Save::_lastPlayedLevelId);
  ForgetCycles();
  StartFinishProcess();
}

void SeatLeagueManager::OnLeagueStart() {
  ForgetCycles();
  RestoreProgress();
  seatLeagueTournamentManager->Initialize(Save::EndDate);
  DefaultQueueWithId played;
  // Queue and id are kept as text, which OwnQueueJson reads back while the league is Started.
  played.queue = queue;
  played.id = Save::CurrentLeagueSetId = queueId;
  Save::CurrentLeagueQueue = Engine::ToJsonText(played);
  ++Save::PlayedSeatLeagueCount;
  SaveManager::SaveClass<Save>();
}

void SeatLeagueManager::RestoreProgress() {
  if (Config::SeatLeagueProgressReset)
    Save::CompletedLevelCount = 0;
  else if (std::exchange(Save::IsLastProgressionSavedBeforeReset, false))
    Save::CompletedLevelCount = Save::LevelCountBeforeReset;
}

// From None or Ended it only stops the deadline, so a second call changes nothing.
void SeatLeagueManager::StartFinishProcess() {
  leagueEnd.Stop();
  if (Save::Status == Status::Available) {
    ResetLeague();
    Dispatch<SeatLeagueCompleted>();
    Dispatch<SeatLeagueStatusChanged>(Status::Available, Status::None);
  } else if (Save::Status == Status::Started) {
    SaveManager::SaveTogether([this] {
      // Bot scores come before Finish, and the status last, since SetStatus reads the final rank
      // and score for its event.
      seatLeagueTournamentManager->UpdateBotScores();
      seatLeagueTournamentManager->Finish();
      // A league ended early gets the present as its end; one past its date keeps that date.
      Save::EndDate = std::min(Save::EndDate, TimeManager::GetUtcTime());
      SaveManager::SaveField(&Save::EndDate);
      SetStatus(Status::Ended);
    });
  }
}

void SeatLeagueManager::FullyFinishLeague() {
  if (Save::Status != Status::Ended) return;
  // Rank and rewards are taken first, as the tournament is completed and reset below. The slots
  // are copied, so they do not depend on the earned pointer.
  const int rank = seatLeagueTournamentManager->GetPlayerRank();
  const ChestData* earned = seatLeagueTournamentManager->GetCurrentReward();
  const std::vector<RewardData> rewards = earned ? earned->chestRewardData.slots : std::vector<RewardData>();
  const DiffInfo why{DiffReason::league_completed, DiffReasonAction::league_completed_claim, {}, {}};
  // Payment and the return to None belong to one save, so that a paid prize is not saved with the
  // league still unclaimed.
  SaveManager::SaveTogether([&] {
    // Two or more rewards go into a chest chosen by rank, a single one is given as it is, and an
    // empty list pays nothing.
    if (rewards.size() > 1)
      ChestManager::GiveChest({{rewards, {}}, ChestOfRank(rank)}, why);
    else if (!rewards.empty())
      GiveReward(rewards.front(), why);
    seatLeagueTournamentManager->Complete();
    ResetLeague();
    seatLeagueTournamentManager->Reset();
  });
  Dispatch<EnqueueRunRewards>();
  Dispatch<SeatLeagueCompleted>();
  Dispatch<SeatLeagueStatusChanged>(Status::Ended, Status::None);
}

void SeatLeagueManager::ResetLeague() {
  RestoreProgress();
  // Set past SetStatus, so callers send SeatLeagueStatusChanged themselves once everything here is
  // cleared.
  Save::Status = Status::None;
  TellAnalytics();
  Save::EndDate = DateTime::Min;
  Save::LevelTime = 0;
  Save::IsLeagueLeaderBoardSeen = true;
  Save::StartReason = SeatLeagueStartReason::None;
  Save::CurrentLeagueSetId.clear();
  Save::CurrentLeagueQueue.clear();
  SaveManager::SaveClass<Save>();
}

}  // namespace Game
