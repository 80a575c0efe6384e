/*
 * Runs the cauldron's rules without drawing anything: it settles rewards and ingredient counts
 * from the configuration, makes each stage with its hidden order, and has full rows judged.
 * SetConfigInitializations must run before a stage is made, since StageCount and ItemCount read
 * what it fills. The stage in play lives in the static save data; the level changes it through
 * Stage() and then calls SaveStage. A full row goes through JudgeLastRow instead, which groups
 * verdict, payment and storing.
 */
#include "features/cauldron/cauldron_event_manager.h"

#include "app/ads/ad_remote_config.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "events/framework/game_event_id.h"
#include "ui/frame/menu_priorities.h"

namespace Game {

SAVED_CLASS(CauldronEventSaveData)
REMOTE_CLASS(CauldronEventRemoteConfig)
DATA_ASSET(CauldronRewardsDataDefaults)
DATA_ASSET(CauldronVisualSettings)
RECORD(TutorialStepData)
DATA_ASSET(CauldronTutorialData)
COMPONENT(CauldronEventManager)

using Config = CauldronEventRemoteConfig;
using Save = CauldronEventSaveData;
using SDK::SaveManager;

const MiniGameIdentity& CauldronEventManager::Identity() const {
  // Static, because the method hands out a reference to it.
  static constexpr MiniGameIdentity cauldron{.GameEventID = Game::GameEventID::Cauldron,
                                             .MiniGameType = Game::MiniGameType::Quillfen,
                                             .EventName = "cauldron",
                                             .TicketType = ConsumableItemType::CauldronTicket,
                                             .MenuProcessKey = "CauldronLastChanceEntry",
                                             .MenuProcessPriority = UI::MenuProcessPriority::CauldronEvent,
                                             .EventDiffReason = DiffReason::cauldron_event,
                                             .EventStartAction = DiffReasonAction::cauldron_event_started,
                                             .EventCompletedAction = DiffReasonAction::caudron_event_completed,
                                             .EventTimeEndAction = DiffReasonAction::cauldron_event_time_end,
                                             .AnalyticsEventType = GameEventType::cauldron,
                                             .NotificationOrder = 2};
  return cauldron;
}

MiniGameSettings CauldronEventManager::Settings() const {
  return {.Available = Config::IsCauldronEventAvailable,
          .UnlockConditionsJson = Config::CauldronEventUnlockConditionsJson,
          .ActiveDays = Config::CauldronEventActiveDays,
          .InitialTicketCount = Config::CauldronInitialTickets,
          .LastChanceDays = Config::CauldronLastChanceDays,
          .NormalTicketMultiplier = Config::CauldronNormalTicketMultiplier,
          .HardTicketMultiplier = Config::CauldronHardTicketMultiplier,
          .VeryHardTicketMultiplier = Config::CauldronVeryHardTicketMultiplier,
          .IsTicketLeftOverCheckActive = Config::CauldronTicketToBooster,
          .InterstitialCooldown = AdRemoteConfig::CauldronInterstitialCooldown};
}

// What was configured. A list that doesn't fit the stages would break them: then the game's own counts.

void CauldronEventManager::SetConfigInitializations() {
  BaseMiniGameEventManager::SetConfigInitializations();
  rewards = MiniGameRewardsData::Choose(Config::CauldronRewardsJson, Config::CauldronRewardsWithMultBoosterJson,
                                        *cauldronRewardsDataDefaults);
  const std::size_t pages = placementMapping->stagePlacements.size();
  // A stage needs a page to place its ingredients on, so rewards beyond the last page are dropped.
  // This must come before the loop below, as StageCount counts the rewards.
  if (rewards.stageRewards.size() > pages) rewards.stageRewards.resize(pages);
  itemCounts =
      NullableJsonParser<std::vector<int>>::Parse(Config::CauldronItemCountJson).value_or(std::vector<int>());
  // At least three ingredients and no more than the page has places: with five places, 3 to 5 fit.
  const auto fits = [this](int stage) {
    const int count = itemCounts[static_cast<std::size_t>(stage)];
    return count >= 3 && count <= static_cast<int>(Mapping(stage).placements.size());
  };
  // A list shorter than the stages, or one count that doesn't fit, discards the whole list; extra
  // entries do no harm. The length is checked first because fits reads itemCounts without a check
  // of its own.
  bool isWhole = itemCounts.size() >= rewards.stageRewards.size();
  for (int stage = 0; isWhole && stage < StageCount(); ++stage) isWhole = fits(stage);
  if (!isWhole) itemCounts.clear();
}

int CauldronEventManager::ItemCount(int stage) const {
  const auto index = static_cast<std::size_t>(stage);
  // Once the list was cleared, each stage takes the page's full number of places.
  return index < itemCounts.size() ? itemCounts[index] : static_cast<int>(Mapping(stage).placements.size());
}

ChestData CauldronEventManager::FinalChest() const { return {rewards.chestRewards, Config::CauldronChestType}; }

// A stage

CauldronStageData CauldronEventManager::MakeStage(int stage) const {
  // Cut before shuffling: a stage of four takes the first four ids, so chance decides only their
  // order.
  std::vector<std::string> order = Mapping(stage).GetPossibleIds();
  order.resize(static_cast<std::size_t>(ItemCount(stage)));
  Engine::Random::Shared().Shuffle(order);
  return CauldronStageData(std::move(order));
}

CauldronStageData& CauldronEventManager::Stage() {
  auto& stage = Save::CurrentStageData;
  // A saved stage without rows or without an order counts as none and is replaced, so callers get
  // one that can be played.
  if (!stage || stage->rows.empty() || stage->correctOrder.empty()) {
    stage = MakeStage(CurrentStageIndex());
    SaveStage();
  }
  return *stage;
}

void CauldronEventManager::SaveStage() const { SaveManager::SaveField(&Save::CurrentStageData); }

int CauldronEventManager::GetVisualTicketCount() const {
  const auto& stage = Save::CurrentStageData;
  // Placed ingredients are paid for only when the row is judged. With 5 tickets and 2 placed, this
  // gives 3.
  return GetTicketCount() - (stage ? stage->GetLastRowNotCommittedTicketCount() : 0);
}

int CauldronEventManager::EmptySlotCount() const {
  // Without a stage nothing is placed yet, so the whole row is still to be filled.
  return Save::CurrentStageData ? Save::CurrentStageData->EmptySlotCount() : ItemCount(CurrentStageIndex());
}

bool CauldronEventManager::CheckCanStartLastChance() const {
  // Tickets under placed ingredients are already taken off, so free tickets are compared with
  // empty slots: 3 are enough for 3 slots, 2 are not.
  return IsTutorialCompleted() && GetVisualTicketCount() >= EmptySlotCount();
}

EvaluationResult CauldronEventManager::JudgeLastRow(bool isTaught) {
  EvaluationResult result = EvaluationResult::None;
  SaveManager::SaveTogether([&] {
    CauldronStageData& stage = Stage();
    if (isTaught) stage.MakeFirstRight();
    // Read before judging, because EvaluateLastRow changes the row that this counts.
    const int price = stage.GetLastRowNotCommittedTicketCount();
    result = stage.EvaluateLastRow();
    const DiffInfo why{
        DiffReason::cauldron_event, DiffReasonAction::cauldron_row_evaluation, {}, CurrentStageIndex() + 1};
    // Repeating an order that was tried before costs nothing.
    if (result != EvaluationResult::SameAttempt && !Pay(TicketType(), price, why))
      AppLog::Error("A row was judged without enough tickets", "JudgeLastRow");
    if (result == EvaluationResult::StageCompleted)
      OnStageCompleted();
    else
      SaveStage();
  });
  return result;
}

void CauldronEventManager::OnStageCompletedInternal() {
  // CurrentStageIndex must already point to the next page here. After the last page there is no
  // next one, so the stage is emptied.
  if (IsCurrentEventCompleted())
    Save::CurrentStageData.reset();
  else
    Save::CurrentStageData = MakeStage(CurrentStageIndex());
}

void CauldronEventManager::StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) {
  if (!IsTutorialCompleted()) Save::CurrentTutorialStep = CauldronTutorialStep::introduction_started;
  BaseMiniGameEventManager::StartEvent(cycleStartDate, cycleEndDate);
}

}  // namespace Game
