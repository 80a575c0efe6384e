#pragma once

#include "engine/core/task.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButton;
class EventTutorialPanel;
class FillBar;

struct ExtraLifeEventPopupProperties : WindowProperties {
  bool isOpenedFromPreLevelPopup = false;
  /// The player is done with it: something else may be explained.
  Engine::Completion<> onClosed;

  ExtraLifeEventPopupProperties() = default;
  ExtraLifeEventPopupProperties(bool fromPreLevelPopup, Engine::Completion<> onClosed)
      : isOpenedFromPreLevelPopup(fromPreLevelPopup), onClosed(std::move(onClosed)) {}
};

/// "You have an extra heart!"
class ExtraLifeRewardActivationPanel : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> activationButton;
  BOOST_DESCRIBE_CLASS(ExtraLifeRewardActivationPanel, (), (), (), (activationButton))
};

/// How many levels are still to be won for the extra heart. It opens by itself when there is such a heart for the
/// first time, and when the player has earned one.
class ExtraLifeEventPopup : public PopupBase<ExtraLifeEventPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;

 private:
  void ShowCount();
  void ShowRules(std::function<void()> onClose);
  /// The rules alone; with them the popup closes.
  void ForceInfoPopup();
  void OnInfoButtonClicked();

  Engine::Ref<FillBar> fillBar;
  Engine::Ref<CustomButton> continueButton, infoButton;
  Engine::Ref<Engine::Object> extraLifePopupContainer;
  Engine::Ref<Engine::Text> infoText, beatLevelsText, lossText;
  Engine::Ref<EventTutorialPanel> extraLifeEventTutorialPanel;
  Engine::Ref<ExtraLifeRewardActivationPanel> activationPanel;
  BOOST_DESCRIBE_CLASS(ExtraLifeEventPopup, (PopupScreen), (), (),
                       (fillBar, continueButton, infoButton, extraLifePopupContainer, infoText, beatLevelsText,
                        lossText, extraLifeEventTutorialPanel, activationPanel))
};

}  // namespace UI
