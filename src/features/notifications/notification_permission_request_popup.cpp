/*
 * Asks for permission to send notifications, first by the device's own question and later by a
 * popup that explains before leading to it. The enforcer registers itself when the remote config
 * arrives and permission isn't authorised yet; ForcePopup then chooses the way by whether the
 * question has been asked before. A further popup leads to the native question from a button. They
 * share the notification manager, which holds what was asked and when asking is allowed.
 */
#include "features/notifications/notification_permission_request_popup.h"

#include "app/app_manager.h"
#include "app/notifications/notification_manager.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/services/notification_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(NotificationPermissionRequestPopup)
COMPONENT(NotificationPermissionRequestEnforcer)
COMPONENT(EnableNotificationPopup)

using Game::NotificationManager;

void NotificationPermissionRequestPopup::OnCreate() {
  PopupBase::OnCreate();
  // Wraps part of the text in a colour tag: "#7C4176" becomes "<color=#7C4176>", closed by the
  // second parameter.
  description->SetParameter("COLOR1_OPEN", "<color=" + innerDescColor + ">");
  description->SetParameter("COLOR_CLOSE", "</color>");
  Listen(allowButton->Clicked, [this] { Answer(true); });
  Listen(denyButton->Clicked, [this] { Answer(false); });
}

void NotificationPermissionRequestPopup::On_UIOpen() {
  // Counts as asked from the opening on, whatever the player then answers.
  Game::AppManager::GetManager<NotificationManager>()->SetNotificationAsked();
}

void NotificationPermissionRequestPopup::Answer(bool allowed) {
  UI_Close();
  if (allowed) Game::AppManager::GetManager<NotificationManager>()->ShowNativePopup();
  Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), allowed ? "NotificationAllow" : "NotificationDeny");
}

void NotificationPermissionRequestEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>(&NotificationPermissionRequestEnforcer::OnRemoteConfigFetched);
  Listen<Game::LevelPrepared>([this] { gameplayStarted = true; });
}

void NotificationPermissionRequestEnforcer::OnRemoteConfigFetched() {
  auto* manager = Game::AppManager::GetManager<NotificationManager>();
  if (!manager || manager->PermissionAuthorized()) return;
  // Cleared before registering, because CanEnforcePopup refuses while it is set.
  manager->AskedInSession = false;
  RegisterForcePopup();
}

bool NotificationPermissionRequestEnforcer::CanEnforcePopup() const {
  auto* manager = Game::AppManager::GetManager<NotificationManager>();
  // Read after CanAskForPermission has had it: a first attempt needs no level, a later one waits
  // until a level has been prepared.
  bool firstAttempt = false;
  if (manager->AskedInSession || !manager->CanAskForPermission(firstAttempt)) return false;
  return firstAttempt || gameplayStarted;
}

void NotificationPermissionRequestEnforcer::ForcePopup() {
  if (NotificationManager::NotificationAsked()) return APopUpEnforcer::ForcePopup();
  // The native question takes its turn in the menu queue like a popup. Completing the turn is left
  // to ShowNativePopup, which is handed the completion.
  Engine::Dispatch<EnqueueMenuProcess>(
      std::make_shared<MenuProcessData>(
          "DeviceAsksForNotices", MenuProcessPriority::NotificationPermissionRequestPopup,
          [](const Engine::Completion<>& answered) {
            Game::AppManager::GetManager<NotificationManager>()->ShowNativePopup(answered);
          }),
      true);
}

void EnableNotificationPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, [this] {
    UI_Close();
    Game::AppManager::GetManager<NotificationManager>()->ShowNativePopup();
  });
}

}  // namespace UI
