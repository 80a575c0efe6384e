#include "app/contact_us.h"

#include <string>

#include "app/app_log.h"
#include "app/remote_config.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/net/browser.h"
#include "sdk/core/user_utils.h"

namespace Game {

bool CanContactUs() { return !RemoteConfig::SupportMailAddress.empty(); }

void ShowContactUs(std::string_view from) {
  if (!CanContactUs()) {
    AppLog::Warning("There is no support address", "ShowContactUs");
    return Engine::Dispatch<RequestInfoDialog>(Engine::Localise("Settings/NoSupport"));
  }
  Engine::OpenInBrowser(Engine::Format("mailto:{0}?subject=Help%20%5B{1}%5D&body=%0A%0A{2}",
                                       RemoteConfig::SupportMailAddress, from, SDK::UserUtils::UserId()));
}

}  // namespace Game
