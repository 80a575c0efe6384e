#pragma once

#include "engine/net/device_notices.h"
#include "sdk/services/notification_platforms.h"

namespace SDK {

struct EngineLocalNotificationPlatformSave {
  /// The `NotificationInfo` that the game was last opened from, as JSON. It stays.
  static inline std::string LastNotification;
  BOOST_DESCRIBE_CLASS(EngineLocalNotificationPlatformSave, (), (LastNotification), (), ())
};

/// Notifications by means of the engine. While the player is here they only wait in a list; the device gets them
/// when the player leaves, and gives them all back on return. What would ring at night comes in the morning, or not
/// at all.
class EngineLocalNotificationPlatform : public LocalNotificationPlatformBase {
 public:
  EngineLocalNotificationPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings);

  std::string PlatformID() const override { return "Engine"; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void ApplicationFocusChanged(bool focused) override;
  void OnIsEnabledChanged(bool to) override;
  void OnTeardown() override { isInForeground = false; }

  Engine::Task<> RequestPermission() override;
  PermissionStatus GetPermissionStatus() const override;
  /// A desktop has no page for it: the same question stands in its place.
  Engine::Task<> OpenNotificationSettings() override { return RequestPermission(); }

  int SendNotification(const NotificationRequest& request, double seconds) override;
  int SendNotification(const NotificationRequest& request, Engine::DateTime deliveryTime) override;
  void CancelScheduledNotification(int id) override;
  void CancelAllScheduledNotifications() override;
  void CancelDeliveredNotification(int id) override;
  void CancelAllDeliveredNotifications() override;

  std::optional<NotificationInfo> GetLastNotificationInfo() const override;
  std::optional<std::string> GetOpenedNotificationData() const override;

 private:
  struct PendingNotification {
    NotificationInfo info;
    std::string channel;
    double repeat = 0;
  };

  int Send(const NotificationRequest& request, Engine::DateTime deliveryTime, double repeat);
  /// False when it won't come. Otherwise it may come later than it was meant to.
  bool FitIntoDay(NotificationInfo& info);
  bool MakeRoomFor(const NotificationInfo& info);
  /// Was the game opened from one? In any case all of them are done with.
  void CheckOpenedNotification();
  void HandOver();
  bool CanCancel(std::string_view operation) const;
  Engine::Task<> ShowWhileAway();

  std::vector<PendingNotification> pendingNotifications;
  bool isInForeground = true, isOpenedUsingNotification = false;
  int lastId = 0;
};

}  // namespace SDK
