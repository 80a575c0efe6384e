/*
 * Registers the store's visual config asset and its records.
 */
#include "economy/store/store_visual_config.h"

#include "app/item_types.h"
#include "engine/data/register.h"

namespace Game {

RECORD(IAPRewardInfo)
RECORD(BundleItemTheme)
DATA_ASSET(IAPStoreVisualConfig)

}  // namespace Game
