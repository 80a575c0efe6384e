#include "sdk/services/notification_manager.h"

#include "sdk/core/marketing_sdk.h"

namespace SDK {
namespace {
const ManagerOf<NotificationManager> manager(ManagerSlot::Notification);
}

NotificationManager* MarketingSDK::NotificationManager() { return Find<SDK::NotificationManager>(); }

NotificationManager::NotificationManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
  InitializeTime = ManagerInitializeTime::ConsentResult;
}

void NotificationManager::RequestPermission() {
  if (PermissionStatus != SDK::PermissionStatus::NotDetermined) return;
  PermissionStatus = SDK::PermissionStatus::RequestPending;
  EngineMainThreadDispatcher::Enqueue([] {
    if (auto* self = MarketingSDK::NotificationManager()) {
      self->PermissionStatus = SDK::PermissionStatus::Denied;
      self->OnPermissionChanged(self->PermissionStatus);
    }
  });
}

}  // namespace SDK
