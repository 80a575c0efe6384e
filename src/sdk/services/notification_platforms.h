#pragma once

#include <functional>
#include <map>

#include "engine/core/event.h"
#include "engine/core/owner.h"
#include "engine/core/task.h"
#include "sdk/core/consent.h"
#include "sdk/services/notification_info.h"

namespace SDK {

class MarketingSDK;
struct Settings;

/// What a part of the notifications is made of, local ones and those that are pushed.
class NotificationPlatformBase : public Engine::Owner {
 public:
  NotificationPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~NotificationPlatformBase() = default;

  bool IsInitialized = false, IsEnabled = true;
  Engine::Event<> OnInitializeFinished;

  virtual std::string PlatformID() const = 0;
  virtual void Initialize(const UnifiedConsentStatus& consent) = 0;
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consent*/) {}
  virtual void OnIsEnabledChanged(bool to) { IsEnabled = to; }
  virtual void SubscribeNotificationChannels(const std::vector<GameNotificationChannel>& /*channels*/) {}
  virtual void UnsubscribeNotificationChannels(const std::vector<std::string>& /*ids*/) {}
  virtual void OnTeardown() {}

 protected:
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;

  void InitializeFinished() {
    IsInitialized = true;
    OnInitializeFinished();
  }
};

/// Notifications that the game sets on the device itself. This one does nothing, and is used where none is built
/// in.
class LocalNotificationPlatformBase : public NotificationPlatformBase {
 public:
  using NotificationPlatformBase::NotificationPlatformBase;

  /// One was shown while the game ran.
  Engine::Event<NotificationInfo> OnLocalNotificationDelivered;

  std::string PlatformID() const override { return "Dummy"; }
  void Initialize(const UnifiedConsentStatus& /*consent*/) override { InitializeFinished(); }
  virtual void ApplicationFocusChanged(bool /*focused*/) {}
  virtual Engine::Task<> RequestPermission() { co_return; }
  virtual PermissionStatus GetPermissionStatus() const { return PermissionStatus::Authorized; }
  /// Ends when the player is back from there.
  virtual Engine::Task<> OpenNotificationSettings() { co_return; }

  /// Its id; -1 when it won't come.
  virtual int SendNotification(const NotificationRequest& /*request*/, double /*seconds*/) { return -1; }
  virtual int SendNotification(const NotificationRequest& /*request*/, Engine::DateTime /*deliveryTime*/) {
    return -1;
  }
  virtual void CancelScheduledNotification(int /*id*/) {}
  virtual void CancelAllScheduledNotifications() {}
  virtual void CancelDeliveredNotification(int /*id*/) {}
  virtual void CancelAllDeliveredNotifications() {}

  /// The last one that the game was ever opened from.
  virtual std::optional<NotificationInfo> GetLastNotificationInfo() const { return {}; }
  /// Its data, when the game was opened from it this time.
  virtual std::optional<std::string> GetOpenedNotificationData() const { return {}; }
};

/// Messages from outside. This one hears none, and is used where no such service is built in.
class RemoteNotificationPlatformBase : public NotificationPlatformBase {
 public:
  using NotificationPlatformBase::NotificationPlatformBase;
  using PushData = std::map<std::string, std::string>;

  bool IsAuthorized = false;
  std::string RegistrationToken;
  Engine::Event<std::string> OnTokenReceived;
  Engine::Event<PushData> OnMessageReceived;

  std::string PlatformID() const override { return "Dummy"; }
  void Initialize(const UnifiedConsentStatus& /*consent*/) override { InitializeFinished(); }
  void OnIsEnabledChanged(bool to) override;
  void Authorized();
  void Unauthorized();

 protected:
  virtual void OnAuthorized() {}
  virtual void OnUnauthorized() {}
  // A service calls these on the main thread.
  void TokenReceived(const std::string& token);
  void MessageReceived(const PushData& data) { OnMessageReceived(data); }
};

}  // namespace SDK
