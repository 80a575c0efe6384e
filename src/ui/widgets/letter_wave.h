#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// A wave runs through the text beside it, letter by letter, as long as it is to be seen.
class LetterWave : public Engine::Component {
 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Show(float time);

  /// Of one letter, over its own part of the wave: how high it rises and how far it turns, in parts of the two
  /// below.
  Engine::AnimationCurve riseCurve{{{0, 0}, {0.4f, 1}, {0.8f, -0.15f}, {1, 0}}};
  Engine::AnimationCurve rotationCurve{{{0, 0}, {0.25f, 1}, {0.6f, -1}, {1, 0}}};
  float rise = 22, degrees = 7;
  /// Seconds for one letter, from one letter to the next, and between two waves.
  float letterSeconds = 0.5f, letterDelay = 0.04f, pause = 1.2f;

  Engine::Tween wave;
  BOOST_DESCRIBE_CLASS(LetterWave, (), (), (),
                       (riseCurve, rotationCurve, rise, degrees, letterSeconds, letterDelay, pause))
};

}  // namespace UI
