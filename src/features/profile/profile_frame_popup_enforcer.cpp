#include "app/global_save_data.h"
#include "app/introductions.h"
#include "app/profile_creation_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

using Config = Game::ProfileCreationRemoteConfigs;
using Save = Game::ProfileCreationSaveData;

/// Asks players who they are, once, when they have come some way.
class ProfileFramePopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override {
    return !Save::IsEverOpened && Game::GlobalSaveData::Level.Amount() > Config::ProfileCreationAutoPopLevel;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::ProfileFrame; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::ProfileCreatePopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  void OnCreate() override {
    Listen<Common::RemoteConfigFetched>([this] {
      if (!Save::IsEverOpened && Config::ProfileCreationAutoPopLevel > 0) RegisterForcePopup();
    });
  }
  BOOST_DESCRIBE_CLASS(ProfileFramePopupEnforcer, (APopUpEnforcer), (), (), ())
};

COMPONENT(ProfileFramePopupEnforcer)

const Game::Introduction introduction(Save::IsEverOpened);

}  // namespace UI
