#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Game {

/// Series of levels beside the story, from a level on.
struct MultipleSeriesRemoteConfig {
  /// Off until there are series to play.
  static inline bool MultipleSeriesActive = false;
  static inline std::string MultipleSeriesUnlockConditionJson = R"({"or":[{"and":[{"type":0,"count":11}]}]})";
  /// Coins for reaching them.
  static inline int MultipleSeriesUnlockReward = 0;
  BOOST_DESCRIBE_CLASS(MultipleSeriesRemoteConfig, (),
                       (MultipleSeriesActive, MultipleSeriesUnlockConditionJson, MultipleSeriesUnlockReward), (), ())
};

struct MultipleSeriesSaveData {
  static inline bool IsUnlocked = false, IsUnlockedPopupShowed = false;
  static inline bool IsUnlockRewardGiven = false;
  BOOST_DESCRIBE_CLASS(MultipleSeriesSaveData, (), (IsUnlocked, IsUnlockedPopupShowed, IsUnlockRewardGiven), (), ())
};

class MultipleSeriesConfigHelper {
 public:
  /// The level of the story that unlocks them.
  static int UnlockLevel();
};

}  // namespace Game
