#include <algorithm>
#include <cstdlib>

#include "app/app_manager.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "features/cauldron/cauldron_event_manager.h"
#include "features/cauldron/cauldron_level.h"
#include "features/cauldron/cauldron_row.h"
#include "features/cauldron/cauldron_row_item.h"
#include "features/mini_games/mini_game_input.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;
using Engine::DebugAction;
using Engine::DebugValue;
using Save = CauldronEventSaveData;

constexpr const char* Category = "Cauldron";

int ticketAmount = 75;
const DebugValue state(Category, "CauldronState", [] { return Save::CurrentStatus; });
const DebugValue order(Category, "CorrectCauldronOrder", [] {
  std::string ids;
  if (Save::CurrentStageData)
    for (const std::string& id : Save::CurrentStageData->correctOrder) ids += (ids.empty() ? "" : ", ") + id;
  return ids;
});
const DebugValue tickets(Category, "CauldronTicketAmount", ticketAmount, {.min = 5, .step = 5});
const DebugAction addTickets(Category, "AddCauldronTickets", [] {
  GiveReward(ConsumableRewardData(ConsumableItemType::CauldronTicket, ticketAmount), DiffInfo());
});
const DebugAction unstickAgain(Category, "ResetUnstickTutorialData", [] {
  Save::HasShownUnstickTutorial = false;
  SDK::SaveManager::SaveField(&Save::HasShownUnstickTutorial);
});

/// Taps them one after the other, as a player would.
Engine::Task<> PlaceCorrectly(Engine::Ref<CauldronLevel> level) {
  const std::vector<std::string> order = level->Manager().Stage().correctOrder;
  for (const std::string& id : order) {
    const CauldronRow& stools = level->InputRow();
    for (int stool = 0; stool < stools.Count(); ++stool) {
      CauldronRowItem* item = stools.ItemAt(stool);
      if (!item || item->Id() != id) continue;
      item->OnTapped();
      co_await Engine::Seconds(0.2f);
      break;
    }
  }
}

const DebugAction solve(Category, "ExecuteCauldronCorrectOrder", [] {
  const auto* manager = AppManager::GetManager<CauldronEventManager>();
  if (!manager->IsGameplayActive()) return;
  auto* level = manager->Self().GetInChildren<CauldronLevel>();
  level->StartRoutine(PlaceCorrectly(*level));
});

SCENARIO_WORD(guess, "right|wrong|same [COUNT]",
              "Fills the cauldron's row rightly, with each thing in another's place, or as the row before; or only "
              "so many.") {
  auto* manager = AppManager::GetManager<CauldronEventManager>();
  if (!manager || !manager->IsGameplayActive()) throw Engine::ScenarioFailure("the cauldron isn't played");
  const auto waitForBoard = [manager] {
    const auto* taps = manager->Self().GetInChildren<MiniGameTapController>();
    Scenario::Until([&] { return manager->IsCurrentEventCompleted() || taps->CanAcceptInput(); }, "the board", 20);
  };
  waitForBoard();
  const CauldronStageData stage = manager->Stage();
  std::vector<std::string> ids = stage.OfferedItems();
  if (line[1] == "wrong") std::rotate(ids.begin(), ids.begin() + 1, ids.end());
  if (line[1] == "same") {
    ids.clear();
    for (int slot = 0; slot < stage.ItemsPerRow(); ++slot)
      if (!stage.IsCarriedOver(slot)) ids.push_back(stage.ItemAt(stage.LastRow() - 1, slot));
  }
  if (line.size() > 2) ids.resize(std::min(ids.size(), static_cast<std::size_t>(std::atoi(line[2].c_str()))));
  for (const std::string& id : ids) {
    Scenario::TapAt(Scenario::PlaceOf(id + "/Paper"));
    Scenario::Run(0.35f);
  }
  if (line.size() < 3) waitForBoard();
}

}  // namespace
}  // namespace Game
