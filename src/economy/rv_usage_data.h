#pragma once

#include "engine/core/date_time.h"

namespace Game {

/// How often an offer may be paid for with an advertisement, and how it stands now.
struct RvUsageData {
  Engine::DateTime lastRvUsageDate = Engine::DateTime::Min;
  int remainedRvCount = 0, renewIntervalInMinutes = 0;

  /// The minimum date, as if there had been none, for players whose ziri-zas know no waiting.
  Engine::DateTime GetLastRVUsageDate() const;
  /// When the time between two uses is over.
  Engine::DateTime NextUsageDate() const;
  bool IsIntervalOver() const;
};

/// Whether the player has a ziri-za, and may use it.
bool CanUseSkipIt();

}  // namespace Game
