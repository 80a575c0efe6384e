/*
 * Lets scenario scripts play the secret recipe and read its progress, and offers a debug value for
 * the played count. The beat word picks cushions from the board that is shown and taps them as a
 * player would, while the two values are counted from the saved stage.
 */
#include <algorithm>
#include <cstdlib>

#include "app/app_manager.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "events/framework/mini_game_layers.h"
#include "features/mini_games/mini_game_input.h"
#include "features/secret_recipe/secret_recipe_event_manager.h"
#include "features/secret_recipe/secret_recipe_stage_controller.h"
#include "features/secret_recipe/secret_recipe_tile.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;
using Save = SecretRecipeEventSaveData;

/// Cushions that are still whole and have something below them, or nothing; or those that the explanation shows.
std::vector<Engine::Ref<SecretRecipeTile>> FindCushions(const SecretRecipeStageController& board,
                                                        std::string_view kind) {
  std::vector<Engine::Ref<SecretRecipeTile>> found;
  // A cushion counts as broken from the tap on, so one whose mallet is still on its way is left
  // out. Any kind other than "shown" or "full" is treated as "empty".
  for (auto* tile : board.Self().AllInChildren<SecretRecipeTile>()) {
    const bool isShown = tile->Self().Layer() == MiniGameLayers::MiniGameTutorialLayer;
    const bool isFull = board.IngredientAt(tile->Cell()) != nullptr;
    if (!board.Stage().IsBroken(tile->Cell()) && (kind == "shown" ? isShown : isFull == (kind == "full")))
      found.emplace_back(tile);
  }
  return found;
}

SCENARIO_WORD(
    beat, "full|empty|shown [COUNT]",
    "Beats cushions that hide something or nothing, or those that the explanation shows: all, or so many.") {
  const auto* manager = AppManager::GetManager<SecretRecipeEventManager>();
  if (!manager || !manager->IsGameplayActive()) throw Engine::ScenarioFailure("the secret recipe isn't played");
  const auto* taps = manager->Self().GetInChildren<MiniGameTapController>();
  // Cushions are chosen only once the board takes taps, since a board that is being replaced would
  // give the wrong ones.
  Scenario::Until([&] { return taps->CanAcceptInput(); }, "the board", 20);
  const auto cushions = FindCushions(*manager->Self().GetInChildren<SecretRecipeStageController>(), line[1]);
  // Without a count all are beaten. A count that isn't a number becomes 0 and beats none; a
  // negative one turns into a huge unsigned value and fails the check below, before the first tap.
  const std::size_t count =
      line.size() > 2 ? static_cast<std::size_t>(std::atoi(line[2].c_str())) : cushions.size();
  if (count > cushions.size()) throw Engine::ScenarioFailure("there are only " + std::to_string(cushions.size()));
  // The list was fixed before the first tap, so cushions that change on the way don't shift the
  // choice.
  for (std::size_t i = 0; i < count; ++i) {
    Scenario::TapAt(Scenario::TouchPoint(*cushions[i]->Self().Find("Cover")));
    Scenario::Run(0.1f);
  }
}

SCENARIO_VALUE("secret_recipe_broken", "How many cushions are gone.") {
  // Without a saved stage this gives 0, the same as for a stage that nobody has touched.
  const auto& stage = Save::CurrentStageData;
  return std::to_string(stage ? stage->brokenTiles.size() : 0);
}
SCENARIO_VALUE("secret_recipe_missing", "How many ingredients are still hidden.") {
  const auto& stage = Save::CurrentStageData;
  // An ingredient of which only some cells are uncovered is still missing: isPlaced needs them
  // all.
  const auto isMissing = [](const PlacedIngredient& one) { return !one.isPlaced; };
  return std::to_string(stage ? std::count_if(stage->ingredientData.begin(), stage->ingredientData.end(), isMissing)
                              : 0);
}

/// Which set of recipes is cooked.
const Engine::DebugValue queue("Secret Recipe", "SecretRecipeQueueIndex", Save::SecretRecipePlayedCount,
                               {.min = 0, .max = 1000});

}  // namespace
}  // namespace Game
