#include "sdk/analytics/app_tracking_manager.h"

#include "engine/core/log.h"
#include "engine/net/opened_link.h"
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

void AppTrackingManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  CheckLink();
  Listen(MarketingSDK::OnApplicationPreFocus, [this](bool focused) {
    if (focused) CheckLink();
  });
}

void AppTrackingManager::CheckLink() {
  const std::string link = Engine::OpenedLink::Read();
  if (link.empty() || link == DeepLinkParams["link"]) return;
  DeepLinkParams = Engine::OpenedLink::Parameters(link);
  DeepLinkParams["link"] = link;
  OnDeepLinkReceived(DeepLinkParams);
}

void AppTrackingManager::ForgetDeepLink() {
  DeepLinkParams.clear();
  Engine::OpenedLink::Forget();
}

void AppTrackingManager::TrackEvent(std::string_view name, const std::map<std::string, std::string>& parameters) {
  SDKLog::Debug(Engine::Format("Dummy TrackEvent triggered with {0}, {1} params.", name, parameters.size()));
}

}  // namespace SDK
