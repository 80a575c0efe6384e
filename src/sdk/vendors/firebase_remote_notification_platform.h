/*
 * Declares the platform for remote notifications, which waits on the shared Firebase controller
 * and talks to messaging through a port of its own. OnAuthorized and OnUnauthorized follow the
 * player's permission, while the private handlers take what the port reports.
 */
#pragma once

#include <memory>

#include "sdk/services/notification_platforms.h"
#include "sdk/vendors/firebase_sdk_controller.h"

namespace SDK {

/// Messages that are pushed to the device. It shows them itself; the game gets their data.
class FirebaseRemoteNotificationPlatform : public RemoteNotificationPlatformBase {
 public:
  FirebaseRemoteNotificationPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                     std::shared_ptr<FirebaseSDKController> firebase,
                                     std::unique_ptr<FirebaseMessagingPort> port)
      : RemoteNotificationPlatformBase(monoHandler, settings),
        firebase(std::move(firebase)),
        port(std::move(port)) {}

  std::string PlatformID() const override { return "Firebase"; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override {
    // Tries the start again, since the controller drops a request made without consent, together
    // with its callback. Once the platform is initialized, a change of consent does nothing here.
    if (!IsInitialized) Initialize(consent);
  }
  void SubscribeNotificationChannels(const std::vector<GameNotificationChannel>& channels) override;
  void UnsubscribeNotificationChannels(const std::vector<std::string>& ids) override;

 protected:
  void OnAuthorized() override;
  void OnUnauthorized() override;

 private:
  void OnFirebaseReady();
  void OnMessage(const FirebaseMessage& message);
  void OnToken(const std::string& token);

  // Shared, because Firebase is started once for all the platforms that use it.
  std::shared_ptr<FirebaseSDKController> firebase;
  std::unique_ptr<FirebaseMessagingPort> port;
};

}  // namespace SDK
