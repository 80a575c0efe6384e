#pragma once

#include "ui/frame/popup_base.h"

namespace UI {

/// This build is too old: the game doesn't start behind it.
class UpdateRequiredPopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> updateButton;
  BOOST_DESCRIBE_CLASS(UpdateRequiredPopup, (PopupScreen), (), (), (updateButton))
};

}  // namespace UI
