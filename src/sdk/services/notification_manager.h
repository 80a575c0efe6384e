#pragma once

#include <memory>

#include "sdk/core/manager_base.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/services/notification_platforms.h"

namespace SDK {

struct NotificationManagerSave {
  /// The player's switch.
  static inline bool IsEnabled = true;
  static inline std::string LastRegistrationToken;
  BOOST_DESCRIBE_CLASS(NotificationManagerSave, (), (IsEnabled, LastRegistrationToken), (), ())
};

/// The one way to notifications, those that the game sets on the device and those that are pushed from outside.
class NotificationManager : public ManagerBase {
 public:
  using PushData = RemoteNotificationPlatformBase::PushData;

  NotificationManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  SDK::PermissionStatus PermissionStatus() const { return local->GetPermissionStatus(); }
  /// The device asks the player, and the answer comes as `OnPermissionChanged`. Who has said no before is brought
  /// to the device's settings instead.
  void RequestPermission(Engine::Completion<> answered = {});
  /// A change there is told by `OnPermissionChanged` too.
  void OpenNotificationSettings() { MonoHandler.StartTask(VisitSettings()); }
  bool IsEnabled() const { return NotificationManagerSave::IsEnabled; }
  void SetEnabled(bool to);
  bool IsLocalInitialized() const { return local->IsInitialized; }
  bool IsRemoteInitialized() const { return remote->IsInitialized; }
  const std::string& RegistrationToken() const { return NotificationManagerSave::LastRegistrationToken; }

  /// Its id; -1 when it won't come. All that was sent is gone when the player comes back.
  int SendNotification(const NotificationRequest& request, double seconds) {
    return local->SendNotification(request, seconds);
  }
  int SendNotification(const NotificationRequest& request, Engine::DateTime deliveryTime) {
    return local->SendNotification(request, deliveryTime);
  }
  void CancelScheduledNotification(int id) { local->CancelScheduledNotification(id); }
  void CancelAllScheduledNotifications() { local->CancelAllScheduledNotifications(); }
  void CancelDeliveredNotification(int id) { local->CancelDeliveredNotification(id); }
  void CancelAllDeliveredNotifications() { local->CancelAllDeliveredNotifications(); }
  void SubscribeNotificationChannels(const std::vector<GameNotificationChannel>& channels);
  void UnsubscribeNotificationChannels(const std::vector<std::string>& ids);

  /// The last one that the game was ever opened from; whether that was this time is another question.
  std::optional<NotificationInfo> GetLastNotificationInfo() const { return local->GetLastNotificationInfo(); }
  std::optional<std::string> GetOpenedNotificationData() const { return local->GetOpenedNotificationData(); }
  bool IsAppOpenedUsingNotification() const { return GetOpenedNotificationData().has_value(); }
  /// Of the last message that came from outside.
  std::optional<PushData> RemotePushData;

  Engine::Event<NotificationInfo> OnLocalNotificationDelivered;
  Engine::Event<SDK::PermissionStatus> OnPermissionChanged;
  Engine::Event<std::string> OnTokenReceived;
  Engine::Event<PushData> OnMessageReceived;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;
  void ApplicationFocusChanged(bool focused, bool fromSdk) override;
  void OnTeardown() override;

 private:
  Engine::Task<> Ask(Engine::Completion<> answered);
  Engine::Task<> VisitSettings();
  void TellRemote();

  std::unique_ptr<LocalNotificationPlatformBase> local;
  std::unique_ptr<RemoteNotificationPlatformBase> remote;
};

}  // namespace SDK
