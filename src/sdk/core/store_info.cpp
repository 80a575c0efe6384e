/*
 * Registers the catalogue's types with the engine's data layer and decides whether an item is
 * within its time of sale.
 */
#include "sdk/core/store_info.h"

#include "engine/core/clock.h"
#include "engine/data/register.h"

namespace SDK {

RECORD(ProductMeta)
RECORD(IAPConfig)
RECORD(RewardedConfig)
RECORD(BundleContentInfo)
RECORD(StoreVisualData)
RECORD(RewardInfo)
RECORD(StoreItemInfo)
RECORD(StoreItemList)
DATA_ASSET(StoreInfo)

bool StoreItemInfo::IsInPeriod() const {
  const Engine::DateTime now = Engine::Clock::UtcNow();
  // The start belongs to the period and the end doesn't: of two items that meet at 12:00, only the
  // later one is in its period at 12:00.
  return (!startTime.IsSet() || startTime <= now) && (!endTime.IsSet() || now < endTime);
}

}  // namespace SDK
