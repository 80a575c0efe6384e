/*
 * Answers which items a stage can have, and finds the mapping for a stage number.
 */
#include "features/mini_games/mini_game_placements.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

RECORD(ObjectPlacement)
RECORD(MiniGameStageMapping)
DATA_ASSET(MiniGamePlacementMapping)

std::vector<std::string> MiniGameStageMapping::GetPossibleIds() const {
  std::vector<std::string> ids;
  for (const ObjectPlacement& placement : placements) ids.push_back(placement.ItemId);
  return ids;
}

const MiniGameStageMapping& MiniGamePlacementMapping::GetStageMapping(int stage) const {
  // The list must hold at least one stage. With 5 stages, stage 7 gives index 4 and stage -2 gives
  // index 0.
  return stagePlacements[static_cast<std::size_t>(
      std::clamp(stage, 0, static_cast<int>(stagePlacements.size()) - 1))];
}

}  // namespace Game
