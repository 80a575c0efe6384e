#include <algorithm>

#include "app/app_manager.h"
#include "engine/shell/scenario.h"
#include "features/cauldron/cauldron_event_manager.h"
#include "features/mini_games/mini_game_input.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;

/// Fills the current row by touches: with the right ingredients, or with every one of them in another's place.
const Engine::ScenarioWord guess("guess", "guess right|wrong", [](const Engine::ScenarioLine& line) {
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
  for (const std::string& id : ids) {
    Scenario::TapAt(Scenario::PlaceOf(id + "/Paper"));
    Scenario::Run(0.35f);
  }
  waitForBoard();
});

}  // namespace
}  // namespace Game
