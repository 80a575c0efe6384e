/*
 * Turns the described steps of a button's movement into tweens of its scale.
 */
#include "engine/canvas/button_transition.h"

#include "engine/core/object.h"
#include "engine/data/register.h"

namespace Engine {

RECORD(ScaleChangeTransition)
RECORD(BreathTransition)
DATA_ASSET(ButtonTransition)

const ButtonTransition& ButtonTransition::Usual() {
  static const ButtonTransition usual;
  return usual;
}

// Every step is a share of `rest`, not of the step before: 1.03 and then 1 ends exactly at rest.
Tween PlayTransition(Object& button, Vec3 rest, const std::vector<ScaleChangeTransition>& steps) {
  Sequence all;
  for (const auto& step : steps)
    all.Append(ScaleTo(button, rest * step.targetScale, step.duration).SetEase(step.ease));
  return all.SetUnscaled();
}

// Counts from the size the button has at this moment: with 0.06 it grows to 1.06 of that, and a
// second loop brings it back.
Tween PlayTransition(Object& button, const BreathTransition& breath) {
  return ScaleTo(button, button.LocalScale() * (1 + breath.additionPercent), breath.duration)
      .SetEase(breath.ease)
      .SetLoops(breath.loopCount, Loop::Yoyo);
}

}  // namespace Engine
