#include "sdk/analytics/app_tracking_manager.h"

#include "engine/core/log.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {
const ManagerOf<AppTrackingManager> manager(ManagerSlot::AppTracking);
}

AppTrackingManager* MarketingSDK::AppTracking() { return Find<AppTrackingManager>(); }

AppTrackingManager::AppTrackingManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
}

void AppTrackingManager::TrackEvent(std::string_view name, const std::map<std::string, std::string>& parameters) {
  SDKLog::Debug(Engine::Format("Dummy TrackEvent triggered with {0}, {1} params.", name, parameters.size()));
}

}  // namespace SDK
