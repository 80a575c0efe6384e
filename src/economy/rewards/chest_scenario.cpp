/*
 * Adds a scenario word that builds a chest from a type and pairs of item and amount, and hands it
 * to the chest manager.
 */
#include <cstdlib>

#include "app/diff_reason.h"
#include "app/item_types.h"
#include "economy/chests.h"
#include "engine/data/enum_type.h"
#include "engine/shell/scenario.h"

namespace Game {
namespace {

SCENARIO_WORD(chest, "TYPE [ITEM AMOUNT ...]", "Gives a chest: `chest Silver gold 50`.") {
  const auto named = [&]<class E>(const std::string& name, E) {
    if (const auto known = Engine::EnumNamedIgnoringCase<E>(name)) return *known;
    throw Engine::ScenarioFailure("there is no \"" + name + "\"");
  };
  ChestData data{{}, named(line[1], ChestType())};
  // A last item without its amount is left out: `chest Silver gold 50 gold` has 5 words, so i = 4
  // ends the loop.
  for (std::size_t i = 2; i + 1 < line.size(); i += 2)
    data.chestRewardData.slots.push_back(
        ConsumableRewardData(named(line[i], ConsumableItemType()), std::atoi(line[i + 1].c_str())));
  ChestManager::GiveChest(data, {DiffReason::daily_challenge, DiffReasonAction::daily_challenge_claimed, {}, {}});
}

}  // namespace
}  // namespace Game
