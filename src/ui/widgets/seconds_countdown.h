#pragma once

#include <string>

#include "engine/core/component.h"

namespace UI {

/// Counts seconds of game time down, for whoever shows them.
class SecondsCountdown : public Engine::Component {
 public:
  /// Once for each countdown that runs to its end.
  Engine::Event<> OnCountdownFinished;

  void StartCountdown(float durationInSeconds);
  /// Everything stays as it looks now.
  void StopCountdown() { isActive = false; }

  bool IsCountdownActive() const { return isActive; }
  float DurationInSeconds() const { return duration; }
  /// Below 0 once the time is over.
  float TimeLeft() const { return timeLeft; }
  float TimeLeftClamped() const { return timeLeft > 0 ? timeLeft : 0; }

 protected:
  virtual void ShowTime(float secondsLeft) = 0;
  /// For warnings: swells and ebbs once a second, from 0 to 1; at the very end it stays at 1.
  static float Pulse(float secondsLeft);
  /// Begun seconds count; nothing when they are the same as before.
  bool TakeNewSeconds(float secondsLeft, int& seconds);

 private:
  void OnLateUpdate() override;

  bool isActive = false;
  float duration = 0, timeLeft = 0;
  double finishTime = 0;
  int lastSeconds = -1;
};

}  // namespace UI
