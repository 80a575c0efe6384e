#pragma once

#include <vector>

#include "engine/core/date_time.h"

namespace Game {

/// When a player who said no may be asked again: after so many levels of the story, and later every few days.
struct RepeatedQuestion {
  const std::vector<int>& levels;
  int cycleDays = 0;
  /// The last time: the levels that were played by then, and the day.
  int lastAskLevel = 0;
  Engine::DateTime lastAskDate;

  /// Levels of the story that were played so far.
  static int PlayedLevels();
  static Engine::DateTime Today();
  /// The days count only from the last of the levels on.
  bool IsDue(bool daysOnlyAfterLastLevel = false) const;
};

}  // namespace Game
