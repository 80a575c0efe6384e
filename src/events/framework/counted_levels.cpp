#include "events/framework/counted_levels.h"

#include "app/global_save_data.h"
#include "app/level_result.h"

namespace Game {

bool CountedLevels::Contain(const LevelResultDataContainer& result) const {
  return !result.wasAlreadyCompleted && (mask & Bit(result.gameBaseType)) != 0;
}

bool CountedLevels::ContainLast() const { return (mask & Bit(GlobalSaveData::LastGameBaseType)) != 0; }

}  // namespace Game
