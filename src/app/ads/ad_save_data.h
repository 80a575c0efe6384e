#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/date_time.h"
#include "engine/data/in_range.h"

namespace Game {

/// What is kept for the rules of advertisements.
struct AdSaveData {
  /// Interstitials that were seen on the local day of the second member.
  static inline int TodaysShownInterstitialCount = 0;
  static inline Engine::DateTime InterstitialCountActiveDate = Engine::DateTime::Min;
  /// Locked again at each start until the conditions are known.
  static inline bool IsBannerUnlocked = false;

  // Who has bought something is left in peace until then, or for so many won levels.
  static inline Engine::DateTime PayerBoostCooldownFinishDate = Engine::DateTime::Min;
  static inline int PayerBoostLevelRemaining = 0;

  /// The first start of the day, and what was won and tried since.
  static inline Engine::DateTime LastStartedLevelDate = Engine::DateTime::Min;
  static inline int WinCountSinceNewDay = 0, TryCountSinceNewDay = 0;

  BOOST_DESCRIBE_CLASS(AdSaveData, (),
                       (TodaysShownInterstitialCount, InterstitialCountActiveDate, IsBannerUnlocked,
                        PayerBoostCooldownFinishDate, PayerBoostLevelRemaining, LastStartedLevelDate,
                        WinCountSinceNewDay, TryCountSinceNewDay),
                       (), ())
};

}  // namespace Game
