/*
 * Registers the journey's data types and saves single fields, which the save manager is told of by
 * their address.
 */
#include "features/journey/journey_config.h"

#include <algorithm>

#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(JourneyItemInfoData)
RECORD(JourneyItemVisualData)
DATA_ASSET(JourneyDefaultsSO)
REMOTE_CLASS(JourneyRemoteConfig)
SAVED_CLASS(JourneySaveData)

void JourneySaveData::SaveField(const void* field) { SDK::SaveManager::SaveField(field); }

void JourneySaveData::AddRecentSelectedItemId(const std::string& id) {
  // Erasing first moves an id that is already listed: adding c to a, b, c gives c, a, b. A fifth
  // id pushes out the oldest.
  std::erase(recentSelectedItemIds, id);
  recentSelectedItemIds.insert(recentSelectedItemIds.begin(), id);
  if (recentSelectedItemIds.size() > MaxRecentSelectedCount) recentSelectedItemIds.resize(MaxRecentSelectedCount);
  SDK::SaveManager::SaveField(&recentSelectedItemIds);
}

}  // namespace Game
