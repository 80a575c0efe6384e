#pragma once

#include <functional>
#include <vector>

#include "engine/core/task.h"
#include "engine/motion/ease.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace UI {

struct AnimatedInfoPopupProperties : WindowProperties {
  Engine::Completion<> OnClosed;
};

/// One step of an explanation: it springs up so many seconds after the one before it.
struct EventTutorialAnimInfos {
  Engine::Ref<Engine::Object> panelToOpen;
  float duration = 0.3f, delay = 0.2f;
  BOOST_DESCRIBE_CLASS(EventTutorialAnimInfos, (), (panelToOpen, duration, delay), (), ())
};

/// Explains something step by step; the player goes on when all of it is there.
class AnimatedInfoPopup : public PopupBase<AnimatedInfoPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override { HideObjects(); }
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;
  virtual void OnContinueButtonClicked() { UI_Close(); }

 private:
  void HideObjects();

  std::vector<EventTutorialAnimInfos> eventTutorialAnimInfos;
  Engine::AnimationCurve scaleAnimationCurve{{{0, 0}, {0.6f, 1.08f}, {1, 1}}};
  Engine::Ref<CustomButton> continueButton;

  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(AnimatedInfoPopup, (PopupScreen), (), (),
                       (eventTutorialAnimInfos, scaleAnimationCurve, continueButton))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::AnimatedInfoPopup>();
}  // namespace Engine
