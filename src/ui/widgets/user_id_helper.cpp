/*
 * Writes the player's id on the button whenever the component is enabled, and on a click puts the
 * bare id, without the "ID: " in front, on the clipboard before asking for a dialog.
 */
#include "ui/widgets/user_id_helper.h"

#include "app/localization_helper.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "engine/graphics/window.h"
#include "sdk/core/user_utils.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(UserIdHelper)

void UserIdHelper::OnCreate() {
  Listen(userIdTextButton->Clicked, [this] {
    Engine::Window::SetClipboard(SDK::UserUtils::UserId());
    Engine::Dispatch<Common::RequestInfoDialog>(Game::LocalizationHelper::GetTranslation(userIdCopiedMessage));
  });
}

void UserIdHelper::OnEnable() { userIdTextButton->SetText("ID: " + SDK::UserUtils::UserId()); }

}  // namespace UI
