#pragma once

#include "app/game_types.h"

namespace Game {

NAMED_ENUM(HapticType, None = -1, Selection = 0, Success = 1, Warning = 2, Failure = 3, LightImpact = 4,
           MediumImpact = 5, HeavyImpact = 6, RigidImpact = 7, SoftImpact = 8)

/// Small pulses of the device, where the player wants them and the device can. Whatever is asked for, it is the
/// light one.
class HapticHelper {
 public:
  static void Play(HapticType type);
  static void Play(float intensity, float sharpness);
  static void SetHapticStatus(bool enabled);

  /// An advertisement wants the motor for itself; it is given back however the request ends.
  static void ReleaseHaptics();
  static void BindHaptics();

  /// Gives the pulse; set by a platform that has a motor.
  static inline void (*Pulse)() = nullptr;

 private:
  static inline bool isBound = true;
};

}  // namespace Game
