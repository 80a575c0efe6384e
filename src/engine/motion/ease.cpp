/*
 * Turns a time into a value, by formula in Eased or through keys in AnimationCurve::At. Eased
 * computes the "In" form of a family and mirrors it for the other two forms. AnimationCurve::At
 * needs its keys sorted by time.
 */
#include "engine/motion/ease.h"

#include <algorithm>
#include <cmath>

#include "engine/data/register.h"

namespace Engine {

RECORD(CurveKey)
RECORD(AnimationCurve)

namespace {

enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };

constexpr float Pi = 3.14159265358979f;

// At t = 1 the last hop is left with 0.125, whose square 0.015625 brings 0.984375 to exactly 1.
float Hops(float t) {
  // Each hop is half as long as the one before it, and a quarter as high.
  float left = t * 2.75f;
  if (left < 1) return left * left;
  left -= 1.5f;
  if (left < 0.5f) return left * left + 0.75f;
  left -= 0.75f;
  if (left < 0.25f) return left * left + 0.9375f;
  left -= 0.375f;
  return left * left + 0.984375f;
}

/// The "In" half of a family; the others mirror it.
float In(int family, float t, float overshoot) {
  switch (family) {
    case Sine:
      return 1 - std::cos(t * Pi / 2);
    case Quad:
      return t * t;
    case Cubic:
      return t * t * t;
    case Quart:
      return t * t * t * t;
    case Quint:
      return t * t * t * t * t;
    case Expo:
      return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Circ:
      return 1 - std::sqrt(std::max(0.f, 1 - t * t));
    case Elastic:
      return t <= 0 ? 0 : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
    case Back:
      return t * t * ((overshoot + 1) * t - overshoot);
    default:
      return 1 - Hops(1 - t);
  }
}

}  // namespace

float Eased(Ease ease, float time, float overshoot) {
  // Relies on the order of Ease: after Linear, threes of In, Out and InOut in the order of Family.
  // InOutCubic is 9, so number is 8: family 2, form 2.
  const int number = static_cast<int>(ease) - 1;
  if (number < 0) return time;
  // The ends are exact and times outside are clamped, but Linear has already returned its time
  // unclamped.
  if (time <= 0 || time >= 1) return time <= 0 ? 0 : 1;
  const int family = number / 3;
  switch (number % 3) {
    case 0:
      return In(family, time, overshoot);
    case 1:
      return 1 - In(family, 1 - time, overshoot);
    default:
      // Both ends share the time, so they swing a little further to be seen.
      overshoot *= 1.525f;
      // InOutQuad at 0.75 gives 1 - 0.5 * 0.5 / 2 = 0.875.
      return time < 0.5f ? In(family, time * 2, overshoot) / 2 : 1 - In(family, 2 - time * 2, overshoot) / 2;
  }
}

float AnimationCurve::At(float time) const {
  if (keys.empty()) return 0;
  // Finds the first key later than `time`. So the stretch used below never has length 0, and of
  // several keys at the same time the last one counts.
  const auto next =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
  if (next == keys.begin()) return next->value;
  const CurveKey& from = *(next - 1);
  if (next == keys.end()) return from.value;
  // A cubic Hermite curve. Slopes are per unit of time, so `length` scales them to the stretch,
  // where t runs from 0 to 1.
  const float length = next->time - from.time, t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
  return from.value * (2 * t3 - 3 * t2 + 1) + next->value * (3 * t2 - 2 * t3) +
         length * (from.out * (t3 - 2 * t2 + t) + next->in * (t3 - t2));
}

AnimationCurve AnimationCurve::Line(float fromTime, float from, float toTime, float to) {
  const float slope = toTime > fromTime ? (to - from) / (toTime - fromTime) : 0;
  return {{{fromTime, from, slope, slope}, {toTime, to, slope, slope}}};
}

}  // namespace Engine
