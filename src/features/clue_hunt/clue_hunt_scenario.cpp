/*
 * Debug actions, a debug value and two scenario words that drive the hunt from a debug menu or a
 * scripted run. Most actions go through the manager or the level found beneath it, while resetting
 * works on the saved stage itself. The search word plays as a player would, tapping clues on the
 * screen, and learns from a change of the manager's stage index that the search has ended.
 */
#include "app/app_manager.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "features/clue_hunt/clue_hunt_level.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;
using Engine::DebugAction;
using Save = ClueHuntEventSaveData;

ClueHuntEventManager& Manager() { return *AppManager::GetManager<ClueHuntEventManager>(); }

// Null while no gameplay is active, so each caller checks the result before use.
ClueHuntLevel* PlayedLevel() {
  return Manager().IsGameplayActive() ? Manager().Self().GetInChildren<ClueHuntLevel>() : nullptr;
}

int queueIndex = 0;

const DebugAction addTickets("ClueHunt", "AddClueHuntTickets", [] {
  GiveReward(RewardSignalMeta(ConsumableRewardData(ConsumableItemType::ClueHuntTicket, 100), true), {});
});
const DebugAction completeStage("ClueHunt", "CompleteClueHuntStage", [] {
  if (auto* level = PlayedLevel()) level->CompleteStage();
});
// Gameplay is halted before its stage data is emptied, and the empty value is then saved, so that
// the old stage doesn't come back with the next load.
const DebugAction resetStage("ClueHunt", "ResetClueHuntStage", [] {
  if (auto* gameplay = Manager().Self().GetInChildren<IMiniGameGameplay>()) gameplay->HaltLevel();
  Save::CurrentStageData.reset();
  SDK::SaveManager::SaveField(&Save::CurrentStageData);
});
const DebugAction clearSave("ClueHunt", "ClearClueHuntSaveData", [] { Manager().ClearAllSave(); });
const Engine::DebugValue queue("ClueHunt", "ClueHuntQueueIndex", queueIndex, {.min = 0, .max = 1000});
const DebugAction setQueue("ClueHunt", "SetClueHuntQueueIndex",
                           [] { Manager().SetCurrentLevelIdQueue_TestOnly(queueIndex); });

SCENARIO_WORD(search, "", "Asks one question after the other until somebody is found.") {
  const ClueHuntLevel* level = PlayedLevel();
  if (!level) throw Engine::ScenarioFailure("nobody is searched for");
  Scenario::Until([] { return Scenario::IsSeen("Clues/Words"); }, "the questions", 10);
  const int stage = Manager().CurrentStageIndex();
  // The ids are copied because the taps and waits below let the game go on, and the level's own
  // list could change during the loop.
  for (const int clue : std::vector(level->LevelData().levelInfo.clueIds)) {
    // Another index means that somebody was found, and the ids still to come belong to the
    // finished stage.
    if (Manager().CurrentStageIndex() != stage) break;
    if (level->Stage().IsClosed(clue)) Scenario::TapAt(Scenario::PlaceOf("Clue" + std::to_string(clue)));
    Scenario::Run(0.2f);
  }
  if (Manager().CurrentStageIndex() == stage) throw Engine::ScenarioFailure("nobody was found");
  Scenario::Until([] { return Manager().IsCurrentEventCompleted() || !Scenario::IsSeen("PassOver"); },
                  "the next search", 20);
}

SCENARIO_VALUE("clue_hunt_left", "How many may still be the one who is searched for.") {
  const auto& stage = Save::CurrentStageData;
  int count = 0;
  // Counts the entries not marked as out: four characters with one out give "3". Without a saved
  // stage the answer is "0".
  if (stage)
    for (const auto& [id, isOut] : stage->characterIdsStatus) count += !isOut;
  return std::to_string(count);
}

}  // namespace
}  // namespace Game
