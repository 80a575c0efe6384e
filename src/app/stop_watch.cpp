/*
 * A coroutine adds up the frame deltas while the watch runs and raises Ticked when the
 * whole-second part grows.
 */
#include "app/stop_watch.h"

#include "engine/core/time.h"

namespace Game {

void StopWatch::Start(float startSeconds) {
  if (running) return;
  seconds = startSeconds;
  told = static_cast<int>(startSeconds);
  running = true;
  counting = Count();
}

void StopWatch::Stop() {
  running = paused = false;
  counting.Stop();
}

void StopWatch::Reset() {
  Stop();
  seconds = 0;
  told = 0;
}

Engine::Task<> StopWatch::Count() {
  while (running) {
    co_await Engine::NextFrame();
    if (paused) continue;
    seconds += Engine::Time::Delta();
    // One long frame gives one tick: going from 2.9 to 5.1 seconds tells only 5.
    if (static_cast<int>(seconds) <= told) continue;
    told = static_cast<int>(seconds);
    Ticked(told);
  }
}

}  // namespace Game
