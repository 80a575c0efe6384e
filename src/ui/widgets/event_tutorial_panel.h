#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <vector>

#include "engine/core/component.h"
#include "engine/motion/ease.h"
#include "engine/motion/tween.h"

namespace UI {

class CustomButtonWithText;

/// One step of an explanation: it springs up so many seconds after the one before it.
struct EventTutorialAnimInfos {
  Engine::Ref<Engine::Object> panelToOpen;
  float duration = 0.3f, delay = 0.2f;
  BOOST_DESCRIBE_CLASS(EventTutorialAnimInfos, (), (panelToOpen, duration, delay), (), ())
};
using EventTutorialSteps = std::vector<EventTutorialAnimInfos>;

/// How a step springs up where its template doesn't say.
inline const Engine::AnimationCurve StepScale{{{0, 0}, {0.6f, 1.08f}, {1, 1}}};
void HideSteps(const EventTutorialSteps& steps);
/// Give it an owner: each step is hidden until its time has come.
Engine::Sequence ShowSteps(const EventTutorialSteps& steps, const Engine::AnimationCurve& scale);

/// Explains an event step by step, inside the event's own screen, whose close button means it meanwhile. Its
/// template is `widgets/tutorial_panel`.
class EventTutorialPanel : public Engine::Component {
 public:
  /// From the first step on. The callback comes when the player closes it.
  virtual void Show(std::function<void()> onClose = nullptr);
  void SetEventTutorialAnimInfos(EventTutorialSteps to) { eventTutorialAnimInfos = std::move(to); }

 protected:
  void OnCreate() override;
  void OnDisable() override;
  virtual void OnCloseButtonClicked();

 private:
  EventTutorialSteps eventTutorialAnimInfos;
  Engine::AnimationCurve scaleAnimationCurve = StepScale;
  Engine::Ref<CustomButtonWithText> closeButton;

  std::function<void()> closed;
  Engine::Tween opening;
  BOOST_DESCRIBE_CLASS(EventTutorialPanel, (), (), (), (eventTutorialAnimInfos, scaleAnimationCurve, closeButton))
};

}  // namespace UI
