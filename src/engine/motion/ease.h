#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <vector>

namespace Engine {

/// How a movement spreads over its time. "In" begins slowly, "Out" ends slowly.
// clang-format off
enum class Ease {
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InElastic, OutElastic, InOutElastic,
  InBack, OutBack, InOutBack,
  InBounce, OutBounce, InOutBounce
};
// clang-format on
BOOST_DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
                    InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
                    InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
                    InOutBack, InBounce, OutBounce, InOutBounce)

/// Where none is named.
constexpr Ease DefaultEase = Ease::OutQuad;
constexpr float DefaultOvershoot = 1.70158f;

/// Which share of the way is done after this share of the time. `overshoot` is how far the Back family swings
/// beyond.
float Eased(Ease ease, float time, float overshoot = DefaultOvershoot);

/// One point of a curve, and how steeply the curve comes in and leaves.
struct CurveKey {
  float time = 0, value = 0, in = 0, out = 0;
};
BOOST_DESCRIBE_STRUCT(CurveKey, (), (time, value, in, out))

/// A curve through points, drawn by an artist or written as `{{{0, 0}, {0.6f, 1.1f}, {1, 1}}}`. Before the first
/// and after the last point it stays level.
struct AnimationCurve {
  std::vector<CurveKey> keys;

  float At(float time) const;
  static AnimationCurve Line(float fromTime, float from, float toTime, float to);
  static AnimationCurve EaseInOut(float fromTime, float from, float toTime, float to) {
    return {{{fromTime, from}, {toTime, to}}};
  }
  static AnimationCurve Level(float value) { return {{{0, value}}}; }
};
BOOST_DESCRIBE_STRUCT(AnimationCurve, (), (keys))

}  // namespace Engine
