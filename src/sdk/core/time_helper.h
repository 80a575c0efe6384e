#pragma once

#include <cstdint>

#include "engine/core/clock.h"

namespace SDK {

class TimeManager {
 public:
  static Engine::DateTime GetSystemTime() { return Engine::Clock::Now(); }
  static Engine::DateTime GetUtcTime() { return Engine::Clock::UtcNow(); }
};

class TimeHelper {
 public:
  /// Local time; now, when the game was never left.
  static Engine::DateTime GetGameLastLeaveTime();
  static void NoteGameLeft();

  static std::int64_t GetUtcNowUnixSeconds() { return Engine::Clock::UtcNow().UnixSeconds(); }
  static std::int64_t FirstOpenUtcTimeUnixSeconds();
};

}  // namespace SDK
