/*
 * Has the providers generate their notices when the app loses focus, and decides when the player
 * may be asked for permission. The providers are made in OnCreate, but focus is listened to from
 * OnRemoteConfigLoaded on, so leaving earlier generates nothing. CanAskForPermission goes by the
 * saved flag and time that SetNotificationAsked writes and ResetSaveIfNeed clears.
 */
#include "app/notifications/notification_manager.h"

#include "app/global_save_data.h"
#include "app/notifications/notification_provider.h"
#include "app/time_manager.h"
#include "engine/core/guard.h"
#include "engine/data/enum_type.h"
#include "engine/data/register.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/services/notification_manager.h"

namespace Game {

COMPONENT(NotificationManager)
SAVED_CLASS(NotificationPermissionRequestSaveData)

using Config = NotificationRemoteConfigs;
using Save = NotificationPermissionRequestSaveData;

void NotificationManager::OnCreate() {
  notificationProviders = ProvidesNotificationsBase::MakeAll();
  Listen(SDK::SaveManager::OnRestoreFinished, &NotificationManager::ResetSaveIfNeed);
}

void NotificationManager::OnRemoteConfigLoaded() {
  Listen(SDK::MarketingSDK::OnApplicationPreFocus, &NotificationManager::OnApplicationPreFocus);
}

void NotificationManager::OnApplicationPreFocus(bool focused) {
  if (focused || !GlobalSaveData::IsNotificationEnabled) return;
  // Each provider runs in a guard of its own, under the name of its notification type.
  for (const auto& provider : notificationProviders)
    Engine::Guarded(NameOf(provider->NotificationType()), [&] { provider->Generate(); });
}

bool NotificationManager::PermissionAuthorized() {
  const auto* notifications = SDK::MarketingSDK::NotificationManager();
  // Without a notification service the answer is no.
  return notifications && notifications->PermissionStatus() == SDK::PermissionStatus::Authorized;
}

bool NotificationManager::CanAskForPermission(bool& firstAttempt) {
  // Set before any return, so the caller can rely on it even when the result is false.
  firstAttempt = !NotificationAsked();
  if (PermissionAuthorized()) return false;
  const int sessions = GlobalSaveData::AppSessionCount, first = Config::NotificationPermissionRequestSession;
  // A configured session of 1 allows the first question in session 1 alone, while 3 allows it in
  // session 3 and any later one.
  if (firstAttempt) return first == 1 ? sessions == 1 : sessions >= first;
  // Later questions go by the time passed, not by sessions; exactly the configured number of hours
  // is enough.
  const auto since = TimeManager::GetSystemTime() - Save::lastNotificationAskTime;
  return since.TotalHours() >= Config::NotificationPermissionRequestIntervalHours;
}

void NotificationManager::ShowNativePopup(Engine::Completion<> answered) {
  // Recorded before the question is put, so the attempt counts whatever the answer will be.
  SetNotificationAsked();
  if (auto* notifications = SDK::MarketingSDK::NotificationManager())
    notifications->RequestPermission(std::move(answered));
}

void NotificationManager::SetNotificationAsked() {
  AskedInSession = true;
  Save::notificationPermissionRequestAsked = true;
  Save::lastNotificationAskTime = TimeManager::GetSystemTime();
  SDK::SaveManager::SaveClass<Save>();
}

void NotificationManager::ResetSaveIfNeed() {
  // Once authorised, or never asked, there is nothing to forget. Otherwise the next question
  // counts as a first attempt again and follows the session rule instead of the interval.
  if (PermissionAuthorized() || !NotificationAsked()) return;
  Save::lastNotificationAskTime = {};
  Save::notificationPermissionRequestAsked = false;
  SDK::SaveManager::SaveClass<Save>();
}

}  // namespace Game
