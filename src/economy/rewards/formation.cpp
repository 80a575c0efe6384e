/*
 * Works out where an item stands among arched rows, and picks the formation for a number of
 * rewards.
 */
#include "economy/rewards/formation.h"

#include <cmath>
#include <numbers>

#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace UI {

RECORD(FormationData)
DATA_ASSET(FormationProvider)

Engine::Vec2 FormationData::GetPosition(int index) const {
  float row = 0;
  for (const int count : columns) {
    if (index < count) {
      // Angles spread evenly around 90 degrees, which is straight up: three items 15 degrees apart
      // stand at 75, 90 and 105, the first on the right.
      const float fromMiddle = static_cast<float>(index) - static_cast<float>(count - 1) / 2;
      const float angle = (90 + angleBetweenItems * fromMiddle) * std::numbers::pi_v<float> / 180;
      return {horizontalRadius * std::cos(angle),
              verticalRadius * std::sin(angle) + verticalRadiusDistanceOnLines * row};
    }
    // From here the index counts within the next row: with rows of 3 and 2, index 4 becomes 1 in
    // the second.
    index -= count;
    ++row;
  }
  return {};
}

const FormationData* FormationProvider::GetFormationDataByRewardCount(int rewardCount) const {
  if (rewardCount < 0) {
    Engine::Log::Error(Engine::Format("Reward count is less than 0: {0}", rewardCount));
    return nullptr;
  }
  if (rewardCount < static_cast<int>(formations.size())) return &formations[static_cast<std::size_t>(rewardCount)];
  Engine::Log::Error(
      Engine::Format("Reward count is more than formations count: {0} >= {1}", rewardCount, formations.size()));
  return nullptr;
}

}  // namespace UI
