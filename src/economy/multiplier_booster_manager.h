#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct MultiplierBoosterRemoteConfig {
  static inline bool IsMultiplierAvailable = true;
  static inline int MultiplierBoosterAmount = 2;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterRemoteConfig, (), (IsMultiplierAvailable, MultiplierBoosterAmount), (), ())
};

/// Multiplies what a won level earns for the running events: for a time, or as the gift for a row of wins.
class MultiplierBoosterManager {
 public:
  /// A level that starts now has it.
  static bool IsMultiplierBoosterActive();
  /// The gift is there as long as the row goes on.
  static bool IsMultiplierBoosterActivatedFromGift();
  /// For the level in play, or the last one.
  static int GetCurrentMultiplierBoosterAmount();
};

}  // namespace Game
