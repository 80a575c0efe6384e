/*
 * Gives test scenarios a value that lists the player's possessions as text and a word that taps
 * through waiting rewards.
 */
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "economy/chests.h"
#include "engine/data/enum_type.h"
#include "engine/shell/scenario.h"

namespace Game {
namespace {

SCENARIO_VALUE("owned", "Everything that the player has, in one text.") {
  std::string all;
  const auto add = [&all](std::string_view what, std::int64_t amount) {
    // Zero amounts are left out, so two chests and nothing else read "Chests=2 " with the space at
    // the end.
    if (amount != 0) all += std::string(what) + "=" + std::to_string(amount) + " ";
  };
  // Goes over the names of the enum, so a new type shows up by itself. A type without an item
  // gives null and is skipped.
  for (const auto& [what, value] : Engine::EnumNames<ConsumableItemType>())
    if (const auto* item = GetConsumableItem(static_cast<ConsumableItemType>(value))) add(what, item->Amount());
  for (const auto& [what, value] : Engine::EnumNames<ProgressItemType>())
    if (const auto* item = GetProgressItem(static_cast<ProgressItemType>(value))) add(what, item->Amount());
  add("Chests", static_cast<std::int64_t>(ChestSaveData::SavedChests().size()));
  return all;
}

SCENARIO_WORD(collect, "", "Takes whatever waits on the screen, one after the other, until nothing more comes.") {
  constexpr int MostWindows = 15;
  constexpr float Rest = 2;
  // The limit ends the loop even if a button never goes away: at most 15 taps, with 15 * 2 = 30 of
  // running time.
  for (int i = 0; i < MostWindows; ++i) {
    const char* way = nullptr;
    // The order is the priority: the first name that can be tapped wins, and later ones aren't
    // tried any more.
    for (const char* known : {"OpeningChestPopup/Open", "Collect", "CollectButton", "ContinueButton", "Continue",
                              "JourneyEpisodeUnlockedPopup/Go"})
      if (!way && Engine::Scenario::CanTap(known)) way = known;
    if (!way) return;
    Engine::Scenario::Tap(way);
    // Lets the game go on after the tap, so that the next window can appear before the search
    // begins again.
    Engine::Scenario::Run(Rest);
  }
}

}  // namespace
}  // namespace Game
