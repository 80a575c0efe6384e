#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// A mark that wobbles from time to time. Several at once don't do it together: each begins at a moment of its own.
class NotifierWidget : public Engine::Component {
 public:
  void Play();
  /// Upright again.
  void Stop();

 protected:
  void OnEnable() override;
  void OnDisable() override { Stop(); }

 private:
  /// Degrees to each side, and seconds for each swing.
  float rotationAngle = 15, duration = 0.1f;
  /// Seconds between two wobbles.
  float loopDelay = 3;
  bool autoPlayOnEnable = true;

  Engine::Tween wobble;
  BOOST_DESCRIBE_CLASS(NotifierWidget, (), (), (), (rotationAngle, duration, loopDelay, autoPlayOnEnable))
};

}  // namespace UI
