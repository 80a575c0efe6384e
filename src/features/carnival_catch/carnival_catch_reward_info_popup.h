#pragma once

#include "ui/frame/popup_base.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// What chance can do to the player, and what it can't.
class CarnivalCatchRewardInfoPopup : public PopupBase<> {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> text;
  BOOST_DESCRIBE_CLASS(CarnivalCatchRewardInfoPopup, (PopupScreen), (), (), (text))
};

/// Opens it, wherever it stands.
class CarnivalCatchRewardInfoButton : public CustomButtonWithText {
 protected:
  void OnClicked() override;
  BOOST_DESCRIBE_CLASS(CarnivalCatchRewardInfoButton, (CustomButtonWithText), (), (), ())
};

}  // namespace UI
