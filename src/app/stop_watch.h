#pragma once

#include "engine/core/event.h"
#include "engine/core/task.h"

namespace Game {

/// Counts game time, frame by frame, and tells every full second.
class StopWatch {
 public:
  ~StopWatch() { counting.Stop(); }

  /// Begins with so many seconds on it. One that runs is left alone.
  void Start(float startSeconds = 0);
  /// Only one that runs can be paused.
  void Pause() { paused = running; }
  void Resume() { paused = false; }
  void Stop();
  /// Stops, and shows 0.
  void Reset();

  bool IsRunning() const { return running; }
  bool IsPaused() const { return paused; }
  double Seconds() const { return seconds; }

  Engine::Event<int> Ticked;

 private:
  Engine::Task<> Count();

  Engine::Task<> counting;
  double seconds = 0;
  int told = 0;
  bool running = false, paused = false;
};

}  // namespace Game
