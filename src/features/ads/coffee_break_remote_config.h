#pragma once

#include <boost/describe/class.hpp>

namespace Game {

/// Short pauses inside a level that end with an interstitial.
struct CoffeeBreakRemoteConfig {
  static inline bool CoffeeBreakAdsActive = false;
  /// From this level of the story on, and so many in a level (0 or less: any number).
  static inline int CoffeeBreakAdsActivateLevel = 29, CoffeeBreakAdsShowCountPerLevel = -1;
  /// Seconds without one at the beginning of a level, and after another.
  static inline int CoffeeBreakAdsActiveBeginSeconds = 120, CoffeeBreakInterstitialCooldown = 120;
  /// So many have to sit before the first, and with so few still waiting there is none.
  static inline int CoffeeBreakAdsActiveCorrect = 1, CoffeeBreakAdsDeactivateLast = 2;
  /// A wrong seat may bring one.
  static inline bool CoffeeBreakAdsOnErrorActive = false;
  /// It waits for the player's next move: any, or only a right seat.
  static inline bool CoffeeBreakAdsDelayForResult = true, CoffeeBreakAdsOnOnlyCorrectActive = true;
  /// Every board of a level with several counts as a level.
  static inline bool ApplyLevelParametersOnStages = true;
  /// The cat says something, and the music is quiet.
  static inline bool IsMeowMeowActive = false;
  BOOST_DESCRIBE_CLASS(CoffeeBreakRemoteConfig, (),
                       (CoffeeBreakAdsActive, CoffeeBreakAdsActivateLevel, CoffeeBreakAdsShowCountPerLevel,
                        CoffeeBreakAdsActiveBeginSeconds, CoffeeBreakInterstitialCooldown,
                        CoffeeBreakAdsActiveCorrect, CoffeeBreakAdsDeactivateLast, CoffeeBreakAdsOnErrorActive,
                        CoffeeBreakAdsDelayForResult, CoffeeBreakAdsOnOnlyCorrectActive,
                        ApplyLevelParametersOnStages, IsMeowMeowActive),
                       (), ())
};

}  // namespace Game
