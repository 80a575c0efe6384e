#pragma once

#include "engine/core/task.h"
#include "ui/frame/popup_base.h"
#include "ui/widgets/event_tutorial_panel.h"

namespace UI {

struct AnimatedInfoPopupProperties : WindowProperties {
  Engine::Completion<> OnClosed;
};

/// Explains something step by step; the player goes on when all of it is there.
class AnimatedInfoPopup : public PopupBase<AnimatedInfoPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;
  virtual void OnContinueButtonClicked() { UI_Close(); }

 private:
  EventTutorialSteps eventTutorialAnimInfos;
  Engine::AnimationCurve scaleAnimationCurve = StepScale;
  Engine::Ref<CustomButton> continueButton;

  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(AnimatedInfoPopup, (PopupScreen), (), (),
                       (eventTutorialAnimInfos, scaleAnimationCurve, continueButton))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::AnimatedInfoPopup>();
}  // namespace Engine
