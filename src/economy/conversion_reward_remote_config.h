#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/reward_data.h"

namespace Game {

/// What the tickets become that are left when a ticket game is over.
struct ConversionRewardRemoteConfig {
  /// Numbers of a `ConsumableItemType`.
  static inline int ShortEventRewardType = 6, LongEventRewardType = 6;
  /// Each that is reached gives one more.
  static inline std::string ShortEventConversionLimits = "10,20", LongEventConversionLimits = "50,100";

  /// The same as numbers, as they were when they were first asked for.
  static const std::vector<int>& ShortLimits();
  static const std::vector<int>& LongLimits();
  /// One, and one more for each limit that is reached; counting stops at the first that isn't.
  static RewardData RewardFor(int tickets, bool isLongEvent);

  BOOST_DESCRIBE_CLASS(ConversionRewardRemoteConfig, (),
                       (ShortEventRewardType, LongEventRewardType, ShortEventConversionLimits,
                        LongEventConversionLimits),
                       (), ())
};

}  // namespace Game
