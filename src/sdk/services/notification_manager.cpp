/*
 * Joins the notifications set on the device and the messages pushed from outside behind one
 * manager. The constructor builds both platforms, gives them the player's saved switch and passes
 * their events on. Permission is read from the local platform alone, and the remote one is
 * authorized only while permission and switch both allow it. Asking the player and visiting the
 * settings run as tasks, which end by bringing the remote side up to date and raising
 * OnPermissionChanged. The switch and the last token are static saved fields, so they can be read
 * before a service has answered.
 */
#include "sdk/services/notification_manager.h"

#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/notification_rest_configs.h"

namespace SDK {
namespace {

const ManagerOf<NotificationManager> manager(ManagerSlot::Notification);
// Without the preference the default of 1 switches notifications on; a stored number other than 1
// switches them off.
const FirstValues savedBefore([] {
  NotificationManagerSave::IsEnabled = Engine::Preferences::GetInt("NotificationIsEnabledPrefsKey", 1) == 1;
});

// Only RequestPending is mapped by name. Every other status is cast by its number, so the two
// enums must keep matching values.
UserUtils::NotificationPermission AsUserPermission(PermissionStatus status) {
  return status == PermissionStatus::RequestPending ? UserUtils::NotificationPermission::NotDetermined
                                                    : static_cast<UserUtils::NotificationPermission>(status);
}

}  // namespace

SAVED_CLASS(NotificationManagerSave, Local)

// Messages from outside

void RemoteNotificationPlatformBase::OnIsEnabledChanged(bool to) {
  IsEnabled = to;
  to ? Authorized() : Unauthorized();
}

// The flag is set before the hook runs, so an override already sees it. Nothing checks whether it
// was set before: Initialize and a later SetEnabled(true) can both lead here, so OnAuthorized must
// bear repeated calls.
void RemoteNotificationPlatformBase::Authorized() {
  IsAuthorized = true;
  OnAuthorized();
}

void RemoteNotificationPlatformBase::Unauthorized() {
  IsAuthorized = false;
  OnUnauthorized();
}

void RemoteNotificationPlatformBase::TokenReceived(const std::string& token) {
  RegistrationToken = token;
  // An unchanged token is not written again, but listeners hear of each one that comes in.
  if (NotificationManagerSave::LastRegistrationToken != token) {
    NotificationManagerSave::LastRegistrationToken = token;
    SaveManager::SaveClass<NotificationManagerSave>();
  }
  OnTokenReceived(token);
}

// The manager

NotificationManager* MarketingSDK::NotificationManager() { return Find<SDK::NotificationManager>(); }

NotificationManager::NotificationManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  InitializeTime = ManagerInitializeTime::ConsentResult;
  NotificationRestConfigs::Take(settings.notificationPeriodTime);
  bool noLocal = false, noRemote = false;
  local =
      CreatePlatform<LocalNotificationPlatformBase, LocalNotificationPlatformBase>(monoHandler, settings, noLocal);
  remote = CreatePlatform<RemoteNotificationPlatformBase, RemoteNotificationPlatformBase>(monoHandler, settings,
                                                                                          noRemote);
  // One real platform is enough for the manager to count as real.
  IsDummy = noLocal && noRemote;
  local->IsEnabled = remote->IsEnabled = IsEnabled();

  Listen(local->OnLocalNotificationDelivered,
         [this](const NotificationInfo& info) { OnLocalNotificationDelivered(info); });
  Listen(remote->OnTokenReceived, [this](const std::string& token) { OnTokenReceived(token); });
  Listen(remote->OnMessageReceived, [this](const PushData& data) {
    // Listeners run first, so during the event RemotePushData still holds the message before this
    // one; they should use the argument.
    OnMessageReceived(data);
    RemotePushData = data;
  });
  SDKLog::Info("Notification Manager created.");
}

void NotificationManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  SDKLog::Info("Initializing Notification Manager.");
  local->Initialize(consent);
  remote->Initialize(consent);
  if (PermissionStatus() == SDK::PermissionStatus::NotDetermined && Settings.isAutoRequestNotificationPermission)
    RequestPermission();
  // Runs while a request may still be open; Ask calls it again once the player has answered.
  TellRemote();
}

void NotificationManager::TellRemote() {
  UserUtils::NotificationStatus = AsUserPermission(PermissionStatus());
  if (PermissionStatus() == SDK::PermissionStatus::Authorized && remote->IsEnabled) remote->Authorized();
}

void NotificationManager::RequestPermission(Engine::Completion<> answered) {
  // Here the outcome is told by OnPermissionChanged alone, and only if the player changes
  // something there.
  if (PermissionStatus() == SDK::PermissionStatus::Denied) return OpenNotificationSettings();
  MonoHandler.StartTask(Ask(std::move(answered)));
}

Engine::Task<> NotificationManager::Ask(Engine::Completion<> answered) {
  SendPauseReason();
  co_await local->RequestPermission();
  // Runs before the status is looked at, so the caller hears the end of the request even when no
  // answer was given.
  answered();
  if (PermissionStatus() == SDK::PermissionStatus::NotDetermined) co_return;  // the game ended meanwhile
  TellRemote();
  OnPermissionChanged(PermissionStatus());
}

Engine::Task<> NotificationManager::VisitSettings() {
  SendPauseReason();
  // Kept to compare with afterwards: Denied before and Denied after ends without an event.
  const auto before = PermissionStatus();
  co_await local->OpenNotificationSettings();
  if (PermissionStatus() == before) co_return;
  TellRemote();
  OnPermissionChanged(PermissionStatus());
}

void NotificationManager::SetEnabled(bool to) {
  NotificationManagerSave::IsEnabled = to;
  SaveManager::SaveClass<NotificationManagerSave>();
  local->OnIsEnabledChanged(to);
  // Set even without permission, because TellRemote reads it when permission is granted later. The
  // remote hooks themselves run only with permission.
  remote->IsEnabled = to;
  if (PermissionStatus() == SDK::PermissionStatus::Authorized) remote->OnIsEnabledChanged(to);
  // Raised on each switch, though the token is the saved one and is empty if none has ever come.
  OnTokenReceived(RegistrationToken());
}

void NotificationManager::SubscribeNotificationChannels(const std::vector<GameNotificationChannel>& channels) {
  local->SubscribeNotificationChannels(channels);
  remote->SubscribeNotificationChannels(channels);
}

void NotificationManager::UnsubscribeNotificationChannels(const std::vector<std::string>& ids) {
  local->UnsubscribeNotificationChannels(ids);
  remote->UnsubscribeNotificationChannels(ids);
}

void NotificationManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  remote->DataSharableChanged(consent);  // it may have waited for this
  if (local->IsInitialized) local->DataSharableChanged(consent);
}

void NotificationManager::ApplicationFocusChanged(bool focused, bool) { local->ApplicationFocusChanged(focused); }

void NotificationManager::OnTeardown() {
  local->OnTeardown();
  remote->OnTeardown();
}

}  // namespace SDK
