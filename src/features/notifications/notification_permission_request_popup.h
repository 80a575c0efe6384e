#pragma once

#include "app/screen_id.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButtonWithText;

/// Says what the notices are for, before the device asks once more.
class NotificationPermissionRequestPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void Answer(bool allowed);

  Engine::Ref<CustomButtonWithText> allowButton, denyButton;
  Engine::Ref<Engine::Text> description;
  /// Of a part of it: "#7C4176".
  std::string innerDescColor;
  BOOST_DESCRIBE_CLASS(NotificationPermissionRequestPopup, (PopupScreen), (), (),
                       (allowButton, denyButton, description, innerDescColor))
};

/// The first question is the device's own, in the second run. Who said no hears some days later, after a level,
/// what it was about.
class NotificationPermissionRequestEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override {
    return PopupEnforcerPriority::NotificationPermissionRequest;
  }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::NotificationPermissionRequestPopup; }
  void ForcePopup() override;
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  void OnCreate() override;

 private:
  void OnRemoteConfigFetched();

  bool gameplayStarted = false;
  BOOST_DESCRIBE_CLASS(NotificationPermissionRequestEnforcer, (APopUpEnforcer), (), (), ())
};

/// Behind the bell on the daily gifts.
class EnableNotificationPopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> continueButton;
  BOOST_DESCRIBE_CLASS(EnableNotificationPopup, (PopupScreen), (), (), (continueButton))
};

}  // namespace UI
