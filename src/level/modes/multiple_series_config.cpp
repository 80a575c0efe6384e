/*
 * Registers the remote and saved fields and reads the unlock level from the JSON conditions, with
 * 10 as the level when parsing yields no conditions.
 */
#include "level/modes/multiple_series_config.h"

#include "app/unlock_conditions.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(MultipleSeriesRemoteConfig)
SAVED_CLASS(MultipleSeriesSaveData)

int MultipleSeriesConfigHelper::UnlockLevel() {
  constexpr int WithoutConditions = 10;
  const auto conditions =
      UnlockConditionsToBeOrd::FromJson(MultipleSeriesRemoteConfig::MultipleSeriesUnlockConditionJson);
  return conditions ? conditions.AmountOf(UnlockConditionType::StoryLevel) : WithoutConditions;
}

}  // namespace Game
