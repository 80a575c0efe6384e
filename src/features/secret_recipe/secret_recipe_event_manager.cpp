/*
 * Runs the Secret Recipe event on top of the shared mini game manager, which gets its identity and
 * settings from here. The stage in play lies in the saved data: Stage() makes it when first asked,
 * BreakTile pays a ticket and opens a cell, and OnStageCompletedInternal puts the next stage in
 * its place. Chests are claimed apart from play, one by one, or all that are left when the cycle
 * is terminated. Changes that belong together are made inside SaveTogether, and analytics read the
 * same saved counts, so they have to be sent before those are reset.
 */
#include "features/secret_recipe/secret_recipe_event_manager.h"

#include <algorithm>

#include "app/ads/ad_remote_config.h"
#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/game_event_types.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/core/random.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "events/framework/event_claims.h"
#include "events/framework/game_event_id.h"
#include "ui/frame/menu_priorities.h"

namespace Game {

SAVED_CLASS(SecretRecipeEventSaveData)
REMOTE_CLASS(SecretRecipeEventRemoteConfig)
RECORD(SecretRecipeEventRewardsData)
DATA_ASSET(SecretRecipeRewardsDataDefaults)
DATA_ASSET(SecretRecipeStageOrderScriptableObjectScript)
DATA_ASSET(SecretRecipeMappingScriptableObjectScript)
DATA_ASSET(SecretRecipePanIngredientsColorSettingsSO)
DATA_ASSET(SecretRecipeVisualSettings)
COMPONENT(SecretRecipeEventManager)

using Config = SecretRecipeEventRemoteConfig;
using Save = SecretRecipeEventSaveData;
using SDK::SaveManager;

// Begins the counts of one stage, with the tickets held at that moment. The totals of the cycle
// are left alone; StartEvent clears those.
void SecretRecipeEventSaveData::ResetOnStageStart(int tickets) {
  BrokenTileCountInStage = UsedHammerCountInStage = 0;
  InitialHammerCountOnStageStart = tickets;
}

const MiniGameIdentity& SecretRecipeEventManager::Identity() const {
  // Static because a reference is returned.
  static constexpr MiniGameIdentity recipe{.GameEventID = Game::GameEventID::SecretRecipe,
                                           .MiniGameType = Game::MiniGameType::SecretRecipe,
                                           .EventName = "secret_recipe",
                                           .TicketType = ConsumableItemType::SecretRecipeTicket,
                                           .MenuProcessKey = "SecretRecipeLastChanceEntry",
                                           .MenuProcessPriority = UI::MenuProcessPriority::SecretRecipeEvent,
                                           .EventDiffReason = DiffReason::secret_recipe_event,
                                           .EventStartAction = DiffReasonAction::secret_recipe_event_started,
                                           .EventCompletedAction = DiffReasonAction::secret_recipe_event_completed,
                                           .EventTimeEndAction = DiffReasonAction::secret_recipe_event_time_end,
                                           .AnalyticsEventType = GameEventType::secret_recipe,
                                           .NotificationOrder = 4};
  return recipe;
}

// Built anew from the configuration on each call, so a value that has changed is seen the next
// time the settings are asked for.
MiniGameSettings SecretRecipeEventManager::Settings() const {
  return {.Available = Config::IsSecretRecipeEventAvailable,
          .UnlockConditionsJson = Config::SecretRecipeEventUnlockConditionsJson,
          .ActiveDays = Config::SecretRecipeEventActiveDays,
          .InitialTicketCount = Config::SecretRecipeInitialTickets,
          .LastChanceDays = Config::SecretRecipeLastChanceDays,
          .NormalTicketMultiplier = Config::SecretRecipeNormalTicketMultiplier,
          .HardTicketMultiplier = Config::SecretRecipeHardTicketMultiplier,
          .VeryHardTicketMultiplier = Config::SecretRecipeVeryHardTicketMultiplier,
          .IsTicketLeftOverCheckActive = Config::SecretRecipeTicketToBooster,
          .InterstitialCooldown = AdRemoteConfig::SecretRecipeInterstitialCooldown};
}

// What was configured. A list without a full chest for each stage would break the game: then its own counts.

void SecretRecipeEventManager::SetConfigInitializations() {
  BaseMiniGameEventManager::SetConfigInitializations();
  // The last argument tells the sets whether a stage id can be read; ReadStage logs an error for
  // one that can't.
  stageSets.Initialize(Config::SecretRecipeLevelQueue, Config::SecretRecipeLevelQueueOverride,
                       stageOrderScriptableObject->stageIdOrder,
                       [this](const std::string& stage) { return ReadStage(stage).has_value(); });

  const auto read = [this](std::string_view json) {
    // Text that can't be parsed is treated as a list without chests.
    auto list =
        NullableJsonParser<SecretRecipeEventRewardsData>::Parse(json).value_or(SecretRecipeEventRewardsData());
    // The list may be longer than the stages but not shorter, and every chest in it has to hold
    // something. With 5 stages a list of 6 full chests is taken, while an empty sixth one rejects
    // the whole list.
    const bool isWhole = list.Rewards.size() >= static_cast<std::size_t>(StageCount()) &&
                         std::none_of(list.Rewards.begin(), list.Rewards.end(),
                                      [](const ChestData& chest) { return chest.chestRewardData.slots.empty(); });
    return isWhole ? list.Rewards : std::vector<ChestData>();
  };
  chests = read(Config::SecretRecipeRewardsJson);
  // If the defaults fail the test as well, `chests` stays empty and StageRewards gives nothing for
  // any stage.
  if (chests.empty()) chests = read(secretRecipeRewardsDataDefaults->Config());
}

std::vector<RewardData> SecretRecipeEventManager::StageRewards(int stage) const {
  // The cast turns a negative stage into a huge index, so the single comparison below catches both
  // ends.
  const auto index = static_cast<std::size_t>(stage);
  return index < chests.size() ? chests[index].chestRewardData.slots : std::vector<RewardData>();
}

// Stages

std::string SecretRecipeEventManager::StageId(int stage) const {
  // A stage past the end gives the id of the last one: with 5 stages, 5 becomes 4. SendStep can
  // therefore ask for an id after the last stage is completed. The clamp needs at least one stage.
  return stageSets.StageId(Save::SecretRecipePlayedCount, std::clamp(stage, 0, StageCount() - 1));
}

// A missing asset, unreadable text and a stage without ingredients end alike: an error in the log
// and no value.
std::optional<SecretRecipeStageData> SecretRecipeEventManager::ReadStage(const std::string& id) const {
  const auto text = Engine::ReadAsset("recipes/" + id + ".json");
  auto stage = text ? NullableJsonParser<SecretRecipeStageData>::Parse(*text) : std::nullopt;
  if (stage && !stage->ingredientData.empty()) return stage;
  AppLog::Error("Level data for Secret Recipe Stage " + id + " not found.", "GetStageData");
  return {};
}

std::optional<SecretRecipeStageData> SecretRecipeEventManager::MakeStage(int stage) const {
  const std::string id = StageId(stage);
  auto made = ReadStage(id);
  // Hiding the ingredients at random can fail. Then the stage's second file, with "_safe" after
  // its id, is taken as it was read. That one can be missing too, so callers must be ready for no
  // value.
  if (made && !made->HideIngredients(Ingredients(), Engine::Random::Shared())) made = ReadStage(id + "_safe");
  return made;
}

// Null when all stages are completed or no stage could be made. The pointer leads into the saved
// data, so don't keep it beyond the completion of a stage, which replaces what it points to.
const SecretRecipeStageData* SecretRecipeEventManager::Stage() {
  if (IsAllStagesCompleted()) return nullptr;
  auto& stage = Save::CurrentStageData;
  // Made once and then saved, so that the ingredients stay where they were hidden when the player
  // comes back. A saved stage without ingredients counts as none.
  if (!stage || stage->ingredientData.empty()) {
    stage = MakeStage(CurrentStageIndex());
    SaveManager::SaveField(&stage);
  }
  return stage ? &*stage : nullptr;
}

// Reads the stage from its file and not from the save, so it can answer for stages that aren't in
// play. It gives 0 when the file can't be read.
int SecretRecipeEventManager::LunchOf(int stage) const {
  const auto played = ReadStage(StageId(stage));
  return played ? played->lunchId : 0;
}

bool SecretRecipeEventManager::BreakTile(BoardCell cell) {
  const SecretRecipeStageData* played = Stage();
  // Whatever can refuse the tap is asked before the ticket is paid, so a tap on a broken cell or
  // outside the board costs nothing.
  if (!played || played->IsBroken(cell) || !played->Contains(cell)) return false;
  bool isPaid = false;
  // The ticket, the counts and the broken tile are saved as one. Saved apart, an interruption
  // could keep the ticket spent and the tile whole.
  SaveManager::SaveTogether([&] {
    isPaid = Pay(TicketType(), 1, {Identity().EventDiffReason, DiffReasonAction::secret_recipe_hammer_used});
    // This leaves only the lambda; BreakTile then returns false with nothing counted or broken.
    if (!isPaid) return;
    for (int* count : {&Save::BrokenTileCountInStage, &Save::UsedHammerCountInStage, &Save::TotalBrokenTileCount,
                       &Save::TotalUsedHammerCount})
      ++*count;
    // The same stage that `played` points to, here open to change.
    SecretRecipeStageData& stage = *Save::CurrentStageData;
    stage.Break(cell, Ingredients());
    // Completing can replace or reset CurrentStageData, which `stage` refers to, so nothing may
    // use `stage` after this.
    if (stage.IsCompleted())
      OnStageCompleted();
    else
      SaveEventData();
  });
  return isPaid;
}

void SecretRecipeEventManager::OnStageCompletedInternal() {
  Save::ResetOnStageStart(GetTicketCount());
  if (!IsAllStagesCompleted()) {
    // The stage index has to have moved on before this runs, or the finished stage would be made
    // again.
    Save::CurrentStageData = MakeStage(CurrentStageIndex());
    return;
  }
  Save::CurrentStageData.reset();
  Engine::Dispatch<CollectionElementFinished>(FinishOfMiniGame(MiniGameType()), 0);
}

// Chests

bool SecretRecipeEventManager::IsChestClaimed(int stage) const {
  return EventClaims::IsClaimed(Save::ClaimedStages, stage);
}

bool SecretRecipeEventManager::AllChestsClaimed() const {
  for (int stage = 0; stage < StageCount(); ++stage)
    if (!IsChestClaimed(stage)) return false;
  return true;
}

DiffInfo SecretRecipeEventManager::GetStageRewardDiffInfo() const {
  return {Identity().EventDiffReason, Identity().EventCompletedAction,
          std::to_string(CurrentEventStartDateUTC().Ticks()), stageSets.SetIndex(Save::SecretRecipePlayedCount)};
}

bool SecretRecipeEventManager::ClaimChest(int stage) {
  // The gifts are given inside the callback, so `isGiven` tells whether this call claimed the
  // chest, and a refused claim sends no analytics.
  const bool isGiven = IsChestClaimable(stage) && EventClaims::Claim(Save::ClaimedStages, stage, StageCount(), [&] {
                         for (const RewardData& reward : StageRewards(stage))
                           GiveReward(RewardSignalMeta(reward, true), GetStageRewardDiffInfo());
                         // Only a chest claimed after the whole event is completed can end it
                         // early.
                         if (!IsCurrentEventCompleted()) return;
                         CheckEventFinishedEarly();
                         SaveEventData();
                       });
  if (isGiven) SendStep("claim", stage, false);
  return isGiven;
}

// Stages below the current index are the completed ones, so their chests are owed. At index 3 with
// only chest 1 claimed, chests 0 and 2 are opened here.
void SecretRecipeEventManager::GiveUnclaimedChests() {
  RewardSignalMetas given;
  std::vector<int> opened;
  const DiffInfo why = GetStageRewardDiffInfo();
  SaveManager::SaveTogether([&] {
    for (int stage = 0; stage < CurrentStageIndex(); ++stage)
      EventClaims::Claim(Save::ClaimedStages, stage, StageCount(), [&] {
        const auto rewards = StageRewards(stage);
        for (auto& one : GiveRewards({rewards.begin(), rewards.end()}, why, false)) given.push_back(std::move(one));
        opened.push_back(stage);
      });
  });
  // Analytics and the signal wait until the gifts are saved. One signal carries them all, and none
  // is sent when nothing was given.
  for (const int stage : opened) SendStep("claim", stage, false);
  if (!given.empty()) Engine::Dispatch<RewardGiven>("SecretRecipe/Title", given, why);
}

// The cycle

Engine::Task<bool> SecretRecipeEventManager::CanStartGamePlay(bool showLoadingPopup) {
  const bool hasContent = co_await BaseMiniGameEventManager::CanStartGamePlay(showLoadingPopup);
  // Stage() also makes the stage if there is none yet, so play doesn't start without a board. A
  // completed event needs none.
  co_return hasContent && (IsAllStagesCompleted() || Stage());
}

bool SecretRecipeEventManager::CheckCanStartLastChance() const {
  // In the first cycle a player who hasn't finished a stage gets no last chance, however many
  // tickets are left.
  if (Save::SecretRecipePlayedCount == 1 && CurrentStageIndex() == 0) return false;
  for (int stage = 0; stage < CurrentStageIndex(); ++stage)
    if (!IsChestClaimed(stage)) return true;
  // An unclaimed chest was reason enough above. Otherwise the tickets have to cover the hiding
  // cells of the stage as its file has it, not as it was played so far: if it has 12, 11 tickets
  // are too few and 12 are enough.
  const auto stage = ReadStage(StageId(CurrentStageIndex()));
  return stage && GetTicketCount() >= stage->HidingCellCount(Ingredients());
}

void SecretRecipeEventManager::StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) {
  SaveManager::SaveTogether([&] {
    // A tutorial that was broken off in an earlier cycle starts over; a completed one stays
    // completed.
    if (!IsTutorialCompleted()) Save::CurrentTutorialStep = SecretRecipeTutorialStep::None;
    // Raised before the base class starts the cycle, because StageId picks the set of recipes by
    // this count.
    ++Save::SecretRecipePlayedCount;
    Save::ClaimedStages.assign(static_cast<std::size_t>(StageCount()), false);
    Save::TotalBrokenTileCount = Save::TotalUsedHammerCount = 0;
    BaseMiniGameEventManager::StartEvent(cycleStartDate, cycleEndDate);
    // Comes after the base class has started the cycle, so that tickets it hands out belong to the
    // stage's initial count.
    Save::ResetOnStageStart(GetTicketCount());
    SaveEventData();
  });
}

void SecretRecipeEventManager::TerminateCurrentEventData(bool needToInformManagerEventFinished) {
  // Has to come before the base class ends the cycle, since the claims and the stage index tell
  // which chests are owed.
  if (CurrentStatus() != MiniGameEventStatus::NotStarted) GiveUnclaimedChests();
  BaseMiniGameEventManager::TerminateCurrentEventData(needToInformManagerEventFinished);
}

void SecretRecipeEventManager::CompleteTutorial() {
  Save::IsTutorialCompleted = true;
  Save::CurrentTutorialStep = SecretRecipeTutorialStep::Completed;
  SaveEventData();
  SendStep("tutorial_finish", CurrentStageIndex(), false);
}

// Analytics

void SecretRecipeEventManager::SendTutorialStarted() {
  const std::int64_t cycle = CurrentEventStartDateUTC().Ticks();
  // The exchange stores this cycle and returns the one sent last. The first call in a cycle finds
  // a different number and goes on; a second finds the same and stops.
  if (std::exchange(Save::LastTickTutorialStartEventSend, cycle) == cycle) return;
  SaveManager::SaveField(&Save::LastTickTutorialStartEventSend);
  SendStep("tutorial_start", CurrentStageIndex(), false);
}

// `isOfStage` chooses between the counts of the stage and the totals of the cycle. The stage goes
// out counted from 1, so index 0 is sent as 1, while `claimed` is sent just as it was passed.
void SecretRecipeEventManager::SendStep(std::string_view status, int claimed, bool isOfStage) const {
  const int cycle = Save::SecretRecipePlayedCount;
  GameEvent event = MakeGameEvent(status, CurrentStageIndex() + 1);
  event.missionType = stageSets.SetId(cycle);
  event.claimedMissions = claimed;
  event.joinCount = stageSets.SetIndex(cycle);
  // The explanation ends in the middle of a stage.
  const bool isInStage = isOfStage || status == "tutorial_finish";
  TallybirdEventHelper::SendBrickBreakerGameEventEvent(
      event, isOfStage ? Save::BrokenTileCountInStage : Save::TotalBrokenTileCount,
      isInStage ? Save::InitialHammerCountOnStageStart : 0,
      isOfStage ? Save::UsedHammerCountInStage : Save::TotalUsedHammerCount, StageId(CurrentStageIndex()));
}

// StageCompleted has to arrive before ResetOnStageStart clears the stage's counts, or they would
// be sent as 0. Finished and Failed send the totals of the cycle instead.
void SecretRecipeEventManager::SendStepEvent(MiniGameEventStep step) {
  const int stage = CurrentStageIndex();
  if (step == MiniGameEventStep::StageStarted) SendStep("stage_start", stage, true);
  if (step == MiniGameEventStep::StageCompleted) SendStep("stage_complete", stage, true);
  if (step == MiniGameEventStep::Finished) SendStep("finish", stage, false);
  if (step == MiniGameEventStep::Failed) SendStep("fail", stage, false);
}

}  // namespace Game
