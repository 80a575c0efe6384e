/*
 * Tells whether a level counts for an event: with a result, earlier completion rules it out;
 * `ContainLast` sees only the type.
 */
#include "events/framework/counted_levels.h"

#include "app/global_save_data.h"
#include "app/level_result.h"

namespace Game {

bool CountedLevels::Contain(const LevelResultDataContainer& result) const {
  return !result.wasAlreadyCompleted && Contain(result.gameBaseType);
}

bool CountedLevels::ContainLast() const { return Contain(GlobalSaveData::LastGameBaseType); }

}  // namespace Game
