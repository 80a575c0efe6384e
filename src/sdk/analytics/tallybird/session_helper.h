#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/date_time.h"
#include "engine/core/event.h"

namespace SDK {

struct SessionHelperSave {
  static inline int SessionCount = 0;
  BOOST_DESCRIBE_CLASS(SessionHelperSave, (), (SessionCount), (), ())
};

/// Counts sessions for analytics. One begins with each start, and when the player comes back after a long pause.
class SessionHelper {
 public:
  SessionHelper();

  int SessionIdRenewalIntervalInSeconds = 60;
  /// Seconds of this session, without those that the game was paused.
  double SessionLength();
  void PauseChanged(bool paused);
  Engine::Event<> OnNewSession;

 private:
  void Reset();

  Engine::DateTime pauseStartTime;
  bool isPaused = false;
  /// Of the game's own time: the device's clock may be set in the middle of a session.
  double sessionStart = 0, pauseStart = 0, waitedAtPauseTime = 0;
};

}  // namespace SDK
