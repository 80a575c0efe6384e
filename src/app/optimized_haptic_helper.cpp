/*
 * Plays a burst of haptic pulses, spread over frames. Play only stores the burst in static fields,
 * and OnLateUpdate of the component sends the pulses one by one until none are left.
 */
#include "app/optimized_haptic_helper.h"

#include <algorithm>
#include <limits>

#include "app/haptic_helper.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace Game {

COMPONENT(OptimizedHapticHelper)

void OptimizedHapticHelper::Play(float strength, float sharpness, int count, float delayAmount) {
  constexpr float Step = 0.02f;
  amplitude = strength;
  frequency = sharpness;
  pulsesLeft = std::max(count, 1);
  gap = delayAmount * Step;
  rested = std::numeric_limits<float>::infinity();  // the first pulse waits for nothing
}

void OptimizedHapticHelper::OnLateUpdate() {
  if (pulsesLeft == 0) return;
  // With a delay of 4 the gap is 0.08 s, so at 60 frames a second a pulse comes every fifth frame.
  // A gap of 0 gives one in each frame in which time moves.
  if (rested > gap) {
    HapticHelper::Play(amplitude, frequency);
    rested = 0;
    --pulsesLeft;
  }
  rested += Engine::Time::Delta();
}

}  // namespace Game
