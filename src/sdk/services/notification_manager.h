#pragma once

#include "sdk/core/manager_base.h"

namespace SDK {

enum class PermissionStatus { NotDetermined, Denied, Authorized, Provisional, Ephemeral, RequestPending };

/// Notifications of the device. There are none on a desktop: the permission is never given.
class NotificationManager : public ManagerBase {
 public:
  NotificationManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  SDK::PermissionStatus PermissionStatus = SDK::PermissionStatus::NotDetermined;
  Engine::Event<SDK::PermissionStatus> OnPermissionChanged;
  /// The answer comes later, as a change of the status.
  void RequestPermission();
};

}  // namespace SDK
