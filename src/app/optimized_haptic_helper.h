#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Game {

/// Several small pulses one after the other, at most one in a frame. The last burst asked for replaces all others.
/// One component among the managers counts for everybody.
class OptimizedHapticHelper : public Engine::Component {
 public:
  /// `delayAmount`: how long it rests between two pulses, in steps of 0.02 s. A count of 0 is one pulse too.
  static void Play(float amplitude, float frequency, int count, float delayAmount);

 private:
  void OnLateUpdate() override;

  static inline float amplitude = 1, frequency = 1;
  static inline int pulsesLeft = 0;
  static inline float gap = 0, rested = 0;
  BOOST_DESCRIBE_CLASS(OptimizedHapticHelper, (), (), (), ())
};

}  // namespace Game
