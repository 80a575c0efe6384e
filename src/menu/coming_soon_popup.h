#pragma once

#include "ui/frame/popup_base.h"

namespace UI {

class CustomButtonWithText;

/// For who has played everything: more is on its way, and one can write to the people who make it.
class ComingSoonPopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButtonWithText> contactUsButton;
  Engine::Ref<Engine::Object> body, message;
  BOOST_DESCRIBE_CLASS(ComingSoonPopup, (PopupScreen), (), (), (contactUsButton, body, message))
};

}  // namespace UI
