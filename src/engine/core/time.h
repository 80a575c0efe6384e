#pragma once

#include <cstdint>

namespace Engine {

/// The game's own time, in seconds since it started. For the device's clock see `Clock`.
class Time {
 public:
  /// Of this frame; 0 while the scale is 0.
  static float Delta() { return delta; }
  static float UnscaledDelta() { return unscaledDelta; }
  static double Now() { return now; }
  static double UnscaledNow() { return unscaledNow; }
  static std::uint64_t Frame() { return frame; }
  static float Scale() { return scale; }
  static void SetScale(float to) { scale = to < 0 ? 0 : to; }
  /// Length of a fixed step.
  static constexpr float FixedDelta = 0.02f;

 private:
  friend class World;
  static inline float delta = 0, unscaledDelta = 0, scale = 1;
  static inline double now = 0, unscaledNow = 0;
  static inline std::uint64_t frame = 0;
};

}  // namespace Engine
