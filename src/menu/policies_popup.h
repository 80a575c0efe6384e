#pragma once

#include <string>

#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

/// Terms of use, privacy policy and copyright notice. The first two are web pages; where the settings have no
/// address for them, the popup shows what the game itself has to say.
class PoliciesPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override { Read({}); }
  void OnCloseClicked() override;

 private:
  /// Shows a text in the place of the buttons; without a term the buttons.
  void Read(const std::string& term);

  Engine::Ref<CustomButton> termsOfUseButton, privacyPolicyButton, copyRightNoticeButton;
  Engine::Ref<Engine::Object> choices, reader;
  Engine::Ref<Engine::Text> readerText;
  BOOST_DESCRIBE_CLASS(PoliciesPopup, (PopupScreen), (), (),
                       (termsOfUseButton, privacyPolicyButton, copyRightNoticeButton, choices, reader, readerText))
};

}  // namespace UI
