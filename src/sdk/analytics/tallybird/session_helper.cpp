#include "sdk/analytics/tallybird/session_helper.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace SDK {

SAVED_CLASS(SessionHelperSave)

namespace {

/// The player may set the clock back.
double SecondsSince(Engine::DateTime time) {
  return std::max(0.0, (Engine::Clock::UtcNow() - time).TotalSeconds());
}

}  // namespace

SessionHelper::SessionHelper() { Reset(); }

void SessionHelper::Reset() {
  sessionStartTime = Engine::Clock::UtcNow();
  waitedAtPauseTime = 0;
  ++SessionHelperSave::SessionCount;
  SaveManager::SaveClass<SessionHelperSave>();
}

void SessionHelper::PauseChanged(bool paused) {
  if (std::exchange(isPaused, paused) == paused) return;
  if (paused) {
    pauseStartTime = Engine::Clock::UtcNow();
    return;
  }
  const double seconds = SecondsSince(pauseStartTime);
  waitedAtPauseTime += seconds;
  if (seconds <= SessionIdRenewalIntervalInSeconds) return;
  Reset();
  OnNewSession();
}

double SessionHelper::SessionLength() {
  if (isPaused) {  // some things happen in a pause, and it goes on
    PauseChanged(false);
    PauseChanged(true);
  }
  return std::max(0.0, SecondsSince(sessionStartTime) - waitedAtPauseTime);
}

}  // namespace SDK
