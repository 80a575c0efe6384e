#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/object.h"
#include "engine/motion/delayed_call.h"

namespace UI {

/// Shows how two fingers bring the board nearer. After some seconds a touch ends it too.
class ZoomPinchTutorial : public Engine::Component {
 public:
  void StartTutorial() { Self().SetActive(true); }
  void StopTutorialAndHide() { Self().SetActive(false); }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnUpdate() override;

  bool canSkip = false;
  Engine::DelayedCall skipDelay;
  BOOST_DESCRIBE_CLASS(ZoomPinchTutorial, (), (), (), ())
};

}  // namespace UI
