/*
 * Runs the cycles of the clue hunt on top of the shared mini-game base: it supplies the settings,
 * picks and loads the level of each stage and keeps the saved progress. LevelId decides which
 * level a stage has. PrepareStage loads it and either keeps the saved state or begins a new one;
 * starting play, completing a stage and the last chance all lead there. RemainingLevels gives the
 * same ids to the download handler, so what is fetched is what will be played. The progress lives
 * in static save data, which the last-chance check and the analytics read too.
 */
#include "features/clue_hunt/clue_hunt_event_manager.h"

#include "app/ads/ad_remote_config.h"
#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "content/content_signals.h"
#include "engine/data/register.h"
#include "events/framework/game_event_id.h"
#include "features/clue_hunt/clue_hunt_addressable_manager.h"
#include "ui/frame/menu_priorities.h"

namespace Game {

SAVED_CLASS(ClueHuntEventSaveData)
REMOTE_CLASS(ClueHuntEventRemoteConfig)
DATA_ASSET(ClueHuntRewardsDataDefaults)
DATA_ASSET(ClueHuntStageDefaultsSO)
COMPONENT(ClueHuntEventManager)

using Config = ClueHuntEventRemoteConfig;
using Save = ClueHuntEventSaveData;

const MiniGameIdentity& ClueHuntEventManager::Identity() const {
  static constexpr MiniGameIdentity clueHunt{.GameEventID = Game::GameEventID::ClueHunt,
                                             .MiniGameType = Game::MiniGameType::ClueHunt,
                                             .EventName = "clue_hunt",
                                             .TicketType = ConsumableItemType::ClueHuntTicket,
                                             .MenuProcessKey = "ClueHuntLastChanceEntry",
                                             .MenuProcessPriority = UI::MenuProcessPriority::ClueHuntEvent,
                                             .EventDiffReason = DiffReason::clue_hunt_event,
                                             .EventStartAction = DiffReasonAction::clue_hunt_event_started,
                                             .EventCompletedAction = DiffReasonAction::clue_hunt_event_completed,
                                             .EventTimeEndAction = DiffReasonAction::clue_hunt_event_time_end,
                                             .AnalyticsEventType = GameEventType::clue_hunt,
                                             .NotificationOrder = 3};
  return clueHunt;
}

MiniGameSettings ClueHuntEventManager::Settings() const {
  return {.Available = Config::IsClueHuntEventAvailable,
          .UnlockConditionsJson = Config::ClueHuntEventUnlockConditionsJson,
          .ActiveDays = Config::ClueHuntEventActiveDays,
          .InitialTicketCount = Config::ClueHuntInitialTickets,
          .LastChanceDays = Config::ClueHuntLastChanceDays,
          .NormalTicketMultiplier = Config::ClueHuntNormalTicketMultiplier,
          .HardTicketMultiplier = Config::ClueHuntHardTicketMultiplier,
          .VeryHardTicketMultiplier = Config::ClueHuntVeryHardTicketMultiplier,
          .IsTicketLeftOverCheckActive = Config::ClueHuntTicketToBooster,
          .InterstitialCooldown = AdRemoteConfig::ClueHuntInterstitialCooldown};
}

void ClueHuntEventManager::SetConfigInitializations() {
  BaseMiniGameEventManager::SetConfigInitializations();
  rewards = MiniGameRewardsData::Choose(Config::ClueHuntRewardsJson, Config::ClueHuntRewardsWithMultBoosterJson,
                                        *clueHuntRewardsDataDefaults);
  // The stage ids of LevelId and the set's id and index in the analytics come from what is set up
  // here.
  sets.Initialize(Config::ClueHuntLevelQueue, Config::ClueHuntLevelQueueOverride,
                  clueHuntStageDefaultsSO->defaultsQueueJson);
}

ChestData ClueHuntEventManager::FinalChest() const { return {rewards.chestRewards, Config::ClueHuntChestType}; }

// Levels

std::string ClueHuntEventManager::LevelId(int stage) const {
  // What was paid for isn't taken away because another set was configured, or the explanation is over.
  const bool isBegun = Save::CurrentStageData && !Save::CurrentStageData->selectedClueOrders.empty();
  // Holds only for the current stage and once a clue was opened. Before that, a changed set gives
  // another id, and PrepareStage then begins the stage anew.
  if (isBegun && stage == CurrentStageIndex()) return Save::LastPlayedLevelId;
  // Only the first stage is replaced; the later ones come from the set even during the tutorial.
  if (!IsTutorialCompleted() && stage == 0) return std::to_string(clueHuntStageDefaultsSO->tutorialLevelId);
  // Between two cycles it is about the next one.
  const bool isNext = CurrentStatus() == MiniGameEventStatus::NotStarted;
  // After two cycles the count is 2, and StartEvent will raise it to 3. Until then `isNext` adds
  // that 1, so the levels of the third cycle can be asked for early.
  return sets.StageId(Save::eventJoinCount + isNext, stage);
}

std::vector<std::string> ClueHuntEventManager::RemainingLevels() const {
  std::vector<std::string> levels;
  for (int stage = CurrentStageIndex(); stage < StageCount(); ++stage) levels.push_back(LevelId(stage));
  return levels;
}

std::unique_ptr<IMiniGameAddressableHandler> ClueHuntEventManager::CreateAddressableHandler() {
  // The handler asks again each time instead of keeping a list, so it follows the current stage.
  // It holds a bare `this` and must not outlive the manager.
  return std::make_unique<ClueHuntAddressableManager>([this] { return RemainingLevels(); });
}

void ClueHuntEventManager::Initialize() {
  BaseMiniGameEventManager::Initialize();
  if (!IsContentNeeded()) Listen<ProgressEarnedGiven>(&ClueHuntEventManager::OnProgressEarned);
}

void ClueHuntEventManager::OnProgressEarned() {
  if (!IsContentNeeded()) return;
  // Once is enough: later progress must not ask for the download again.
  StopListening<ProgressEarnedGiven>(&ClueHuntEventManager::OnProgressEarned);
  TryDownloadContent();
}

/// Whoever is without a network on the first day can play all the same.
bool ClueHuntEventManager::IsContentNeeded() const {
  constexpr int LevelsAhead = 10;
  // With an unlock level of 28 this becomes true at level 18. It stays true after the unlock, when
  // the difference is negative.
  return Available() && GetUnlockLevel() - GlobalSaveData::Level.Amount() <= LevelsAhead;
}

Engine::Task<bool> ClueHuntEventManager::CanStartGamePlay(bool showLoadingPopup) {
  // Twice when what the device had was damaged.
  for (int round = 0; round < 2; ++round) {
    const bool hasContent = co_await BaseMiniGameEventManager::CanStartGamePlay(showLoadingPopup);
    if (!hasContent) co_return false;
    // The completed event is checked first, because PrepareStage returns false for it although
    // nothing needs to be loaded.
    if (IsCurrentEventCompleted() || PrepareStage()) co_return true;
  }
  // Reached only when the base reported the content as present in both rounds and the level still
  // couldn't be loaded. If the base itself says no, no popup is asked for here.
  if (showLoadingPopup) Engine::Dispatch<RequestAddressableNoConnectionPopup>();
  co_return false;
}

bool ClueHuntEventManager::PrepareStage() {
  if (IsCurrentEventCompleted()) return false;
  const std::string id = LevelId(CurrentStageIndex());
  // A failed load leaves `level` null but doesn't touch the saved state, so the progress is still
  // there when a later attempt succeeds.
  level = ClueHuntAddressableManager::LoadLevel(id);
  if (!level) {
    AppLog::Error("Level data for Clue Hunt " + std::to_string(Save::eventJoinCount) + " - Stage " +
                      std::to_string(CurrentStageIndex()) + " - Level " + id + " not found.",
                  "GetLevelData");
    return false;
  }
  // The same id alone isn't enough: the saved state must also belong to the level data just
  // loaded, otherwise the stage begins again.
  const bool isKept =
      Save::LastPlayedLevelId == id && Save::CurrentStageData && Save::CurrentStageData->IsOf(*level);
  if (!isKept) BeginStage();
  return true;
}

void ClueHuntEventManager::BeginStage() {
  // Needs `level` to be loaded. The ticket count and the order of clues are stored now, because
  // the analytics report how the stage began even after tickets were spent.
  Save::LastPlayedLevelId = LevelId(CurrentStageIndex());
  Save::CurrentStageData = ClueHuntStageData::Begin(*level);
  Save::TicketCountOnStageStart = GetTicketCount();
  Save::UsedTicketCountOnStage = 0;
  Save::ClueOrderOnStageStart = JoinClues(level->levelInfo.clueIds);
  SaveEventData();
}

// The last level's id stays. The missing state is enough for PrepareStage to begin anew, even if
// the same level comes again.
void ClueHuntEventManager::ResetCurrentStageData() { Save::CurrentStageData.reset(); }

void ClueHuntEventManager::OnStageCompletedInternal() {
  // Has to come before PrepareStage. With the opened clues of the finished stage still saved,
  // LevelId would answer with the level just played.
  ResetCurrentStageData();
  // Without a network the next level may be missing. The player has been paid, and goes on when it is there.
  PrepareStage();
}

// The cycle

void ClueHuntEventManager::StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) {
  // A tutorial that wasn't finished starts over with the new cycle.
  if (!IsTutorialCompleted()) Save::CurrentTutorialStep = ClueHuntTutorialStep::introduction_started;
  ++Save::eventJoinCount;
  Save::TotalUsedTicketCountOnEvent = 0;
  BaseMiniGameEventManager::StartEvent(cycleStartDate, cycleEndDate);
  // Comes last, since the list of levels depends on the count and the status of the new cycle.
  if (auto* content = MiniGameAddressableHandler()) content->TryDownloadContent(false);
}

bool ClueHuntEventManager::CheckCanStartLastChance() const {
  // In the very first cycle a player still on the first stage gets no last chance, however many
  // tickets there are.
  const bool hasOnlyLooked = Save::eventJoinCount == 1 && CurrentStageIndex() == 0;
  if (hasOnlyLooked) return false;
  // The tickets must cover all clues still closed: with four closed, three tickets aren't enough
  // and four are.
  if (Save::CurrentStageData) return GetTicketCount() >= Save::CurrentStageData->ClosedClueCount();
  // Who knows the game has saved tickets for it. While its level has yet to be fetched, any of them counts.
  if (!IsTutorialCompleted()) return false;
  // Loaded only to count its clues; `level` and the saved state stay as they are. A level with
  // nine clues asks for nine tickets.
  const auto next = ClueHuntAddressableManager::LoadLevel(LevelId(CurrentStageIndex()));
  return GetTicketCount() >= (next ? std::ssize(next->levelInfo.clueIds) : 1);
}

void ClueHuntEventManager::ApplyLastChanceConditions() {
  BaseMiniGameEventManager::ApplyLastChanceConditions();
  if (IsEventOnGoing()) PrepareStage();
}

void ClueHuntEventManager::ClearAllSave() {
  Save::eventJoinCount = 0;
  BaseMiniGameEventManager::ClearAllSave();
}

void ClueHuntEventManager::SetCurrentLevelIdQueue_TestOnly(int index) {
  ClearAllSave();
  // Set after the clearing, which puts the count back to 0.
  Save::eventJoinCount = index + 1;
  // Otherwise the first stage would be the tutorial level instead of the set's own.
  SetTutorialCompleted(true);
  SaveEventData();
}

// Analytics

DiffInfo ClueHuntEventManager::GetStageRewardDiffInfo() const {
  DiffInfo why = BaseMiniGameEventManager::GetStageRewardDiffInfo();
  // The start of the cycle is the same for all its stages, so it ties their rewards together.
  why.reasonId = std::to_string(CurrentEventStartDateUTC().Ticks());
  why.reasonStep = sets.SetIndex(Save::eventJoinCount);
  return why;
}

void ClueHuntEventManager::SendStepEvent(MiniGameEventStep step) {
  const auto send = [this](std::string_view status, int tickets, int used, const std::string& clues = "",
                           const std::string& opened = "") {
    // Stages are counted from 0 here and reported from 1.
    GameEvent event = MakeGameEvent(status, CurrentStageIndex() + 1);
    event.missionType = sets.SetId(Save::eventJoinCount);
    event.joinCount = sets.SetIndex(Save::eventJoinCount);
    TallybirdEventHelper::SendClueHuntGameEventEvent(event, LevelId(CurrentStageIndex()), tickets, used, clues,
                                                     opened);
  };
  const int ofStage = Save::TicketCountOnStageStart, usedOnStage = Save::UsedTicketCountOnStage;
  const int used = Save::TotalUsedTicketCountOnEvent;
  // Read only when a completed stage is sent. That has to happen before ResetCurrentStageData, or
  // the list of opened clues is empty.
  const auto opened = [] {
    return Save::CurrentStageData ? JoinClues(Save::CurrentStageData->selectedClueOrders) : std::string();
  };
  // The two stage events carry the tickets at the stage's start and those used on it. The other
  // three carry 0 and the total used in the whole cycle.
  switch (step) {
    case MiniGameEventStep::StageStarted:
      return send("stage_start", ofStage, usedOnStage, Save::ClueOrderOnStageStart);
    case MiniGameEventStep::StageCompleted:
      return send("stage_complete", ofStage, usedOnStage, Save::ClueOrderOnStageStart, opened());
    case MiniGameEventStep::RewardClaimed:
      return send("claim", 0, used);
    case MiniGameEventStep::Finished:
      return send("finish", 0, used);
    case MiniGameEventStep::Failed:
      return send("fail", 0, used);
  }
}

}  // namespace Game
