#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/motion/tween.h"

namespace Engine {

/// To a size, as a share of the button's own.
struct ScaleChangeTransition {
  float targetScale = 1;
  float duration = 0.1f;
  Ease ease = DefaultEase;
  BOOST_DESCRIBE_CLASS(ScaleChangeTransition, (), (targetScale, duration, ease), (), ())
};

/// Grows by a share of the button's size, and back.
struct BreathTransition {
  float additionPercent = 0.06f;
  /// Of one way.
  float duration = 0.45f;
  Ease ease = Ease::InOutSine;
  /// Single ways; below 0 it never ends.
  int loopCount = 2;
  BOOST_DESCRIBE_CLASS(BreathTransition, (), (additionPercent, duration, ease, loopCount), (), ())
};

/// How buttons move when they are pressed, let go of, or left alone; a file like assets/data/transitions/calm.json.
struct ButtonTransition {
  /// One after the other.
  std::vector<ScaleChangeTransition> down{{0.96f, 0.08f}}, up{{1.03f, 0.1f}, {1, 0.08f}};
  BreathTransition idle;
  BOOST_DESCRIBE_CLASS(ButtonTransition, (), (down, up, idle), (), ())

  /// That of buttons whose template names none.
  static const ButtonTransition& Usual();
};

/// `rest` is the size that the steps count from.
Tween PlayTransition(Object& button, Vec3 rest, const std::vector<ScaleChangeTransition>& steps);
Tween PlayTransition(Object& button, const BreathTransition& breath);

}  // namespace Engine
