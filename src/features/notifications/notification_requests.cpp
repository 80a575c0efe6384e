/*
 * Gives the notification and tracking popups their priorities in the menu queue, and ties the
 * enable popup to the signal that opens it.
 */
#include "app/screen_id.h"
#include "app/signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn turns[] = {
    {ScreenId::NotificationPermissionRequestPopup, MenuProcessPriority::NotificationPermissionRequestPopup},
    {ScreenId::ATTPopup, MenuProcessPriority::ATTPopup}};
const Opens<Common::ShowUpEnableNotificationPopup> enable(ScreenId::EnableNotificationPopup);

}  // namespace
}  // namespace UI
