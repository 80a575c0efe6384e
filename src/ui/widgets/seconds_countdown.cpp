/*
 * Measures the time left against a fixed finish time, so the lengths of frames add up to no error,
 * and shows it in each late update while active.
 */
#include "ui/widgets/seconds_countdown.h"

#include <cmath>
#include <numbers>

#include "engine/core/time.h"

namespace UI {

void SecondsCountdown::StartCountdown(float durationInSeconds) {
  duration = timeLeft = durationInSeconds;
  finishTime = Engine::Time::Now() + durationInSeconds;
  // Matches no clamped time, so a new countdown reports its first second even if the last one
  // ended on the same number.
  lastSeconds = -1;
  isActive = true;
}

void SecondsCountdown::OnLateUpdate() {
  if (!isActive) return;
  timeLeft = static_cast<float>(finishTime - Engine::Time::Now());
  ShowTime(TimeLeftClamped());
  if (timeLeft > 0) return;
  // Cleared before the event, so that a listener can start the next countdown at once.
  isActive = false;
  OnCountdownFinished();
}

float SecondsCountdown::Pulse(float secondsLeft) {
  if (secondsLeft <= 0) return 1;
  // At 2.5 seconds left this gives 1, near a whole second almost 0.
  return std::sin((secondsLeft - std::floor(secondsLeft)) * std::numbers::pi_v<float>);
}

bool SecondsCountdown::TakeNewSeconds(float secondsLeft, int& seconds) {
  // 2.1 seconds left count as 3, so 0 comes only at the end.
  seconds = static_cast<int>(std::ceil(secondsLeft));
  if (seconds == lastSeconds) return false;
  lastSeconds = seconds;
  return true;
}

}  // namespace UI
