/*
 * Connects the brick breaker mini game to the shared mini game base: it supplies names and
 * settings, picks stages and chests, and keeps the stage in play in the static save data.
 * SetConfigInitializations has to run first, because stage counts, stage ids and chests come from
 * what it fills. MakeField turns the saved stage into a playable field, and CommitThrow or
 * SaveField writes the outcome back. Completing a stage drops the stored one and loads the next,
 * while StartEvent and TerminateCurrentEventData open and close the cycle around that.
 */
#include "features/brick_breaker/brick_breaker_event_manager.h"

#include <algorithm>

#include "app/ads/ad_remote_config.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "content/content_signals.h"
#include "engine/data/register.h"
#include "events/framework/game_event_id.h"
#include "ui/frame/menu_priorities.h"

namespace Game {

SAVED_CLASS(BrickBreakerEventSaveData)
REMOTE_CLASS(BrickBreakerEventRemoteConfig)
RECORD(BrickBreakerStageRewardData)
DATA_ASSET(BrickBreakerRewardsDataDefaults)
DATA_ASSET(BrickBreakerStageOrderScriptableObjectScript)
COMPONENT(BrickBreakerEventManager)

using Config = BrickBreakerEventRemoteConfig;
using Save = BrickBreakerEventSaveData;
using SDK::SaveManager;

const MiniGameIdentity& BrickBreakerEventManager::Identity() const {
  // Static, so the reference handed out stays valid for the rest of the run.
  static constexpr MiniGameIdentity bricks{.GameEventID = Game::GameEventID::BrickBreaker,
                                           .MiniGameType = Game::MiniGameType::DuneRampart,
                                           .EventName = "brick_breaker",
                                           .TicketType = ConsumableItemType::BrickBreakerTicket,
                                           .MenuProcessKey = "BrickBreakerLastChanceEntry",
                                           .MenuProcessPriority = UI::MenuProcessPriority::BrickBreakerEvent,
                                           .EventDiffReason = DiffReason::brick_breaker_event,
                                           .EventStartAction = DiffReasonAction::brick_breaker_event_started,
                                           .EventCompletedAction = DiffReasonAction::brick_breaker_event_completed,
                                           .EventTimeEndAction = DiffReasonAction::brick_breaker_event_time_end,
                                           .AnalyticsEventType = GameEventType::brick_breaker,
                                           .NotificationOrder = 1};
  return bricks;
}

MiniGameSettings BrickBreakerEventManager::Settings() const {
  return {.Available = Config::IsBrickBreakerEventAvailable,
          .UnlockConditionsJson = Config::BrickBreakerEventUnlockConditionsJson,
          .ActiveDays = Config::BrickBreakerEventActiveDays,
          .InitialTicketCount = Config::BrickBreakerInitialTickets,
          .LastChanceDays = Config::BrickBreakerLastChanceDays,
          .NormalTicketMultiplier = Config::BrickBreakerNormalTicketMultiplier,
          .HardTicketMultiplier = Config::BrickBreakerHardTicketMultiplier,
          .VeryHardTicketMultiplier = Config::BrickBreakerVeryHardTicketMultiplier,
          .IsTicketLeftOverCheckActive = Config::BrickBreakerTicketToBooster,
          .InterstitialCooldown = AdRemoteConfig::BrickBreakerInterstitialCooldown};
}

// What was configured

namespace {

std::vector<BrickBreakerStageRewardData> ReadChests(const std::string& json) {
  using Chests = std::vector<BrickBreakerStageRewardData>;
  // When parsing yields nothing the list is simply empty, which sends SetConfigInitializations to
  // the defaults.
  Chests chests = NullableJsonParser<Chests>::Parse(json).value_or(Chests());
  // Stages count from 1 here. A chest at 0 would otherwise turn up as the final one whenever
  // StageCount gives 0.
  std::erase_if(chests, [](const auto& chest) { return chest.stageNumber < 1; });
  // Stable, so of two chests with the same stage number the one configured first stays in front,
  // and that is the one ChestBehind finds.
  std::stable_sort(chests.begin(), chests.end(),
                   [](const auto& one, const auto& next) { return one.stageNumber < next.stageNumber; });
  return chests;
}

}  // namespace

void BrickBreakerEventManager::SetConfigInitializations() {
  BaseMiniGameEventManager::SetConfigInitializations();
  levelSets.Initialize(Config::BrickBreakerLevelQueue, Config::BrickBreakerLevelQueueOverride,
                       stageOrderScriptableObject->stageIdOrder,
                       [](const std::string& stage) { return BrickBreakerStageData::Load(stage).has_value(); });
  chests = ReadChests(Config::BrickBreakerRewardsJson);
  // This also catches a list that had entries but lost them all to the filter, such as a single
  // chest for stage 0.
  if (chests.empty()) chests = ReadChests(brickBreakerRewardsDataDefaults->configJson);
}

int BrickBreakerEventManager::StageCount() const { return levelSets.StageCount(Save::BrickBreakerPlayedCount); }

std::string BrickBreakerEventManager::StageId() const {
  return levelSets.StageId(Save::BrickBreakerPlayedCount, CurrentStageIndex());
}

// Chests

const BrickBreakerStageRewardData* BrickBreakerEventManager::ChestBehind(int stageNumber) const {
  const auto chest =
      std::find_if(chests.begin(), chests.end(), [&](const auto& one) { return one.stageNumber == stageNumber; });
  // Points into the list itself, so it holds until SetConfigInitializations fills the chests
  // again.
  return chest == chests.end() ? nullptr : &*chest;
}

// Takes the index from 0, while chests count from 1. With five stages, index 3 looks for chest 4,
// but index 4 gives nothing, because 5 < 5 fails; chest 5 comes from FinalChest instead.
std::vector<RewardData> BrickBreakerEventManager::StageRewards(int stage) const {
  // The last stage's chest is opened on the menu.
  const auto* chest = stage + 1 < StageCount() ? ChestBehind(stage + 1) : nullptr;
  return chest ? chest->chestData.chestRewardData.slots : std::vector<RewardData>();
}

ChestData BrickBreakerEventManager::FinalChest() const {
  const auto* chest = ChestBehind(StageCount());
  return chest ? chest->chestData : ChestData();
}

DiffInfo BrickBreakerEventManager::GetStageRewardDiffInfo() const {
  // The start time in ticks tells the rewards of one cycle from those of another.
  return {Identity().EventDiffReason, Identity().EventStartAction,
          std::to_string(CurrentEventStartDateUTC().Ticks()), levelSets.SetIndex(Save::BrickBreakerPlayedCount)};
}

// A stage

bool BrickBreakerEventManager::PrepareStage() {
  // One load fills both copies: the first shrinks as enemies die, the second stays whole so that a
  // boss can call its minions back from it. If loading fails both are empty.
  Save::CurrentStageData = Save::CurrentStageDataOriginal = BrickBreakerStageData::Load(StageId());
  return Save::CurrentStageData.has_value();
}

// Leaves CannonThrowAmount alone, so balls collected in one stage are carried into the next;
// StartEvent is what sets it back to 1.
void BrickBreakerEventManager::ResetCurrentStageData() {
  Save::CurrentStageData.reset();
  Save::CurrentStageDataOriginal.reset();
  Save::IsCurrentWaveShown = false;
}

std::optional<BrickBreakerField> BrickBreakerEventManager::MakeField() {
  // One copy without the other is of no use to a field, so both are loaded again, and saved at
  // once so that the next call finds them.
  if (!Save::CurrentStageData || !Save::CurrentStageDataOriginal) {
    if (!PrepareStage()) return {};
    SaveEventData();
  }
  return BrickBreakerField(Save::CurrentStageData->Cleaned(), Save::CurrentStageDataOriginal->Cleaned(),
                           Save::CannonThrowAmount);
}

void BrickBreakerEventManager::SaveField(const BrickBreakerField& field) {
  // The original is not touched here, since the field needs it unchanged when the stage is
  // resumed.
  Save::CurrentStageData = field.Stage();
  Save::CannonThrowAmount = field.CannonThrowAmount();
  SaveEventData();
}

bool BrickBreakerEventManager::CommitThrow(const BrickBreakerField& settled, int balls) {
  bool isPaid = false;
  SaveManager::SaveTogether([&] {
    // Payment comes first: without a ticket the block ends here, with no counter raised and no
    // field stored.
    isPaid = Pay(TicketType(), 1, {DiffReason::brick_breaker_event, DiffReasonAction::brick_breaker_ball_throw});
    if (!isPaid) return;
    ++Save::TotalTriggeredCanonCountInStage;
    ++Save::TotalTriggeredCanonCount;
    // Throws and balls are counted apart: one throw of three balls adds 1 to the cannon counts and
    // 3 to the shot counts.
    Save::TotalUsedShotCountInStage += balls;
    Save::TotalUsedShotCount += balls;
    SaveField(settled);
  });
  return isPaid;
}

// The old stage goes first, so a completed event is left with no stage stored. Otherwise the
// counters start afresh and the next stage is loaded; should that fail, both copies stay empty and
// MakeField tries again.
void BrickBreakerEventManager::OnStageCompletedInternal() {
  ResetCurrentStageData();
  if (IsCurrentEventCompleted()) return;
  ResetOnStageStart();
  PrepareStage();
}

// The cycle

Engine::Task<bool> BrickBreakerEventManager::CanStartGamePlay(bool showLoadingPopup) {
  if (!co_await BaseMiniGameEventManager::CanStartGamePlay(showLoadingPopup)) co_return false;
  // The field itself is thrown away; what counts is that its stage could be loaded and is now
  // saved. A completed event has no stage left to load and is let in without one.
  if (IsCurrentEventCompleted() || MakeField()) co_return true;
  AppLog::Error("Level data for Brick Breaker Stage " + std::to_string(CurrentStageIndex() + 1) + " not found.",
                "GetStageData");
  if (showLoadingPopup) Engine::Dispatch<RequestAddressableNoConnectionPopup>();
  co_return false;
}

// Const in spite of its writes, because they go to static save data and not to the manager.
void BrickBreakerEventManager::ResetOnStageStart() const {
  Save::TotalUsedShotCountInStage = Save::TotalTriggeredCanonCountInStage = 0;
  Save::CanonCountOnStageStart = GetTicketCount();
}

void BrickBreakerEventManager::StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) {
  // A tutorial that was broken off begins again from its first step in the new cycle.
  if (!IsTutorialCompleted()) Save::CurrentTutorialStep = BrickBreakerTutorialStep::None;
  // Stage sets are looked up by this count, so it has to be raised before anything asks for a
  // stage of the new cycle.
  ++Save::BrickBreakerPlayedCount;
  Save::CannonThrowAmount = 1;
  Save::TotalUsedShotCount = Save::TotalTriggeredCanonCount = 0;
  ResetCurrentStageData();
  ResetOnStageStart();
  BaseMiniGameEventManager::StartEvent(cycleStartDate, cycleEndDate);
}

void BrickBreakerEventManager::TerminateCurrentEventData(bool needToInformManagerEventFinished) {
  // Cleared by the last throw, but left before that was seen: its chest belongs to the player.
  const bool isCleared =
      Save::CurrentStageDataOriginal && Save::CurrentStageData && Save::CurrentStageData->enemies.empty();
  // Dead enemies are left out when a field is saved, so a stored stage with no enemies is a
  // cleared one; a missing stage must not pass for that. This has to come before the base ends the
  // cycle.
  if (isCleared && CurrentStatus() != MiniGameEventStatus::NotStarted) OnStageCompleted();
  BaseMiniGameEventManager::TerminateCurrentEventData(needToInformManagerEventFinished);
}

void BrickBreakerEventManager::AwardInitialTickets() {
  BaseMiniGameEventManager::AwardInitialTickets();
  // Counted again after the base has handed out the tickets, since a count taken in StartEvent may
  // lack them.
  Save::CanonCountOnStageStart = GetTicketCount();
}

// Analytics

void BrickBreakerEventManager::SendStepEvent(MiniGameEventStep step) {
  const auto send = [this](std::string_view status, int shots, int tickets, int throws) {
    GameEvent event = MakeGameEvent(status, CurrentStageIndex() + 1);
    event.missionType = levelSets.SetId(Save::BrickBreakerPlayedCount);
    event.joinCount = levelSets.SetIndex(Save::BrickBreakerPlayedCount);
    TallybirdEventHelper::SendBrickBreakerGameEventEvent(event, shots, tickets, throws, StageId());
  };
  const auto sendStage = [&](std::string_view status) {
    send(status, Save::TotalUsedShotCountInStage, Save::CanonCountOnStageStart,
         Save::TotalTriggeredCanonCountInStage);
  };
  const auto sendCycle = [&](std::string_view status) {
    send(status, Save::TotalUsedShotCount, 0, Save::TotalTriggeredCanonCount);
  };
  switch (step) {
    case MiniGameEventStep::StageStarted:
      return sendStage("stage_start");
    case MiniGameEventStep::StageCompleted:
      return sendStage("stage_complete");
    case MiniGameEventStep::RewardClaimed:
      // A stage without a chest has nothing to claim, so no event goes out for it.
      if (ChestBehind(CurrentStageIndex() + 1)) sendCycle("claim");
      return;
    case MiniGameEventStep::Finished:
      return sendCycle("finish");
    case MiniGameEventStep::Failed:
      return sendCycle("fail");
  }
}

}  // namespace Game
