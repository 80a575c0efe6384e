/*
 * Receives pushed messages and the device's token from Firebase, and subscribes the device to
 * topics. It listens only when two things have come together: the shared controller has started
 * Firebase, and the player has agreed to notifications. Either can come last, so both
 * OnFirebaseReady and the permission change lead to OnAuthorized, which checks for both. Messages
 * and tokens then arrive in OnMessage and OnToken.
 */
#include "sdk/vendors/firebase_remote_notification_platform.h"

#include "sdk/core/admin_panel.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

// Makes the answer for one request. The operation's name is copied into it, because the answer can
// come after the caller's text is gone.
FirebaseMessagingPort::Done Report(const std::string& operation) {
  return [operation](const std::string& error) {
    if (error.empty()) return SDKLog::Info(operation + " completed");
    SDKLog::Error(operation + " encounted an error.");
    SDKLog::Error(error);
  };
}

}  // namespace

void FirebaseRemoteNotificationPlatform::Initialize(const UnifiedConsentStatus& consent) {
  SDKLog::Info("Firebase, remote notification starting SDK initialize.", "Initialize");
  firebase->Initialize(consent.dataSharable, Settings,
                       [self = Engine::Ref<FirebaseRemoteNotificationPlatform>(*this)] {
                         // Initialize can be called again while Firebase is still starting, which
                         // leaves several callbacks waiting in the controller. Only the first one
                         // to find the platform not initialized does the work.
                         if (self && !self->IsInitialized) self->OnFirebaseReady();
                       });
}

void FirebaseRemoteNotificationPlatform::OnFirebaseReady() {
  if (IsEnabled) OnAuthorized();
  InitializeFinished();
  SDKLog::Info("Firebase, remote notification initialized.", "Initialize");
}

void FirebaseRemoteNotificationPlatform::OnAuthorized() {
  // Does nothing until both conditions hold; whichever is met last has to call this again.
  if (!firebase->IsInitialized() || !IsAuthorized) return;
  // The same method of the same owner hears once, however often the player agrees.
  Listen(port->MessageReceived, &FirebaseRemoteNotificationPlatform::OnMessage);
  Listen(port->TokenReceived, &FirebaseRemoteNotificationPlatform::OnToken);
  port->SetTokenRegistrationOnInitEnabled(true);
  // The token is also asked for directly, besides the event, so OnToken can run more than once and
  // with the same token.
  port->GetTokenAsync([self = Engine::Ref<FirebaseRemoteNotificationPlatform>(*this)](const auto& token) {
    if (!token) return SDKLog::Warning("Firebase remote notification token request failed.", "GetTokenAsync");
    if (self) self->OnToken(*token);
  });
  SDKLog::Info("Firebase remote notification platform authorized.", "OnAuthorized");
}

void FirebaseRemoteNotificationPlatform::OnUnauthorized() {
  // The reverse of OnAuthorized: IsAuthorized must already be false when this is called, or the
  // listeners stay.
  if (!firebase->IsInitialized() || IsAuthorized) return;
  StopListening(port->MessageReceived, &FirebaseRemoteNotificationPlatform::OnMessage);
  StopListening(port->TokenReceived, &FirebaseRemoteNotificationPlatform::OnToken);
  SDKLog::Info("Firebase remote notification platform unauthorized.", "OnUnauthorized");
}

void FirebaseRemoteNotificationPlatform::OnToken(const std::string& token) {
  SDKLog::Info("Firebase remote notification token received.", "OnToken");
  TokenReceived(token);
  AdminPanel::AddAdminPanelItemWithLineItem("Firebase Messaging Token", RegistrationToken);
}

void FirebaseRemoteNotificationPlatform::OnMessage(const FirebaseMessage& message) {
  // A message without data is not passed to the game.
  if (!message.data.empty()) MessageReceived(message.data);
  // Either text is enough for the log line; a missing one is left blank.
  if (message.title || message.body)
    SDKLog::Info("Firebase remote notification received.\nTitle: " + message.title.value_or("") +
                     "\nBody: " + message.body.value_or(""),
                 "OnMessage");
}

void FirebaseRemoteNotificationPlatform::SubscribeNotificationChannels(
    const std::vector<GameNotificationChannel>& channels) {
  // Each channel's id serves as the topic. The requests run independently, so one that fails does
  // not stop the others.
  for (const GameNotificationChannel& channel : channels)
    port->SubscribeAsync(channel.Id, Report("SubscribeAsync_" + channel.Id));
}

void FirebaseRemoteNotificationPlatform::UnsubscribeNotificationChannels(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) port->UnsubscribeAsync(id, Report("UnsubscribeAsync_" + id));
}

}  // namespace SDK
