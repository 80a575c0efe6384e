#pragma once

#include "ui/frame/popup_base.h"

namespace Engine {
class Toggle;
}

namespace UI {

/// Music, sounds and vibration, and the ways to language, help and policies. Inside a level also the way out of it.
class SettingsPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void OnHomeButtonClicked();

  Engine::Ref<Engine::Object> body;
  /// How much longer it is with the home button.
  float homeButtonRoom = 160;
  Engine::Ref<CustomButton> supportButton, policiesButton, languagesButton, homeButton;
  /// Each is on while its feature is off.
  Engine::Ref<Engine::Toggle> musicToggle, soundToggle, hapticToggle;
  BOOST_DESCRIBE_CLASS(SettingsPopup, (PopupScreen), (), (),
                       (body, homeButtonRoom, supportButton, policiesButton, languagesButton, homeButton,
                        musicToggle, soundToggle, hapticToggle))
};

}  // namespace UI
