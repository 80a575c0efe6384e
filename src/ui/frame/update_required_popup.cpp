/*
 * Sends the player to the download address from the remote config; while that address is empty the
 * button is hidden, as it would lead nowhere.
 */
#include "ui/frame/update_required_popup.h"

#include "app/remote_config.h"
#include "engine/data/register.h"
#include "engine/net/browser.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(UpdateRequiredPopup)

void UpdateRequiredPopup::OnCreate() {
  PopupBase::OnCreate();
  updateButton->Self().SetActive(!Game::RemoteConfig::DownloadAddress.empty());
  Listen(updateButton->Clicked, [] { Engine::OpenInBrowser(Game::RemoteConfig::DownloadAddress); });
}

}  // namespace UI
