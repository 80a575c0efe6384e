/*
 * Counts sessions and measures them in unscaled game time, less the time spent paused. Coming back
 * after a pause longer than the renewal interval goes through Reset, which saves the raised count,
 * before OnNewSession is raised.
 */
#include "sdk/analytics/tallybird/session_helper.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace SDK {

using Engine::Time;

SAVED_CLASS(SessionHelperSave)

SessionHelper::SessionHelper() { Reset(); }

void SessionHelper::Reset() {
  sessionStart = Time::UnscaledNow();
  waitedAtPauseTime = 0;
  ++SessionHelperSave::SessionCount;
  SaveManager::SaveClass<SessionHelperSave>();
}

void SessionHelper::PauseChanged(bool paused) {
  if (std::exchange(isPaused, paused) == paused) return;
  if (paused) {
    pauseStartTime = Engine::Clock::UtcNow();
    pauseStart = Time::UnscaledNow();
    return;
  }
  waitedAtPauseTime += Time::UnscaledNow() - pauseStart;
  const double seconds = (Engine::Clock::UtcNow() - pauseStartTime).TotalSeconds();
  if (seconds <= SessionIdRenewalIntervalInSeconds) return;
  Reset();
  OnNewSession();
}

double SessionHelper::SessionLength() {
  if (isPaused) {  // some things happen in a pause, and it goes on
    PauseChanged(false);
    PauseChanged(true);
  }
  // A session begun at 100, paused from 130 to 150 and asked at 200 is 200 - 100 - 20 = 80 seconds
  // long.
  return Time::UnscaledNow() - sessionStart - waitedAtPauseTime;
}

}  // namespace SDK
