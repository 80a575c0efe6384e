/*
 * Registers the types of settings.h with the engine's data layer.
 */
#include "sdk/core/settings.h"

#include "engine/data/register.h"

namespace SDK {

RECORD(NotificationPeriodTime)
RECORD(SDKConfigs)
DATA_ASSET(Settings)

}  // namespace SDK
