#pragma once

#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"
#include "ui/level/level_popup_properties.h"

namespace Engine {
class Text;
}

namespace UI {

class PreLevelPlayButtonsUIController;

/// Stands between the wish to play and the level: what comes, who comes along, and the button that starts it. After
/// a lost level it offers the next attempt.
class PreLevelPopup : public PopupBase<PreLevelPopupProperties> {
 protected:
  void On_UIOpen() override;
  void OnCloseClicked() override;

 private:
  void SetThemeByGameBaseType();
  void PlayOpenAnimation();

  Engine::Ref<PreLevelPlayButtonsUIController> playButtons;
  Engine::Ref<Engine::Text> title, levelName;
  Engine::Ref<Engine::Object> levelFailedContainer;
  std::string levelStr, playStr, replayStr;

  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(PreLevelPopup, (PopupScreen), (), (),
                       (playButtons, title, levelName, levelFailedContainer, levelStr, playStr, replayStr))
};

}  // namespace UI
