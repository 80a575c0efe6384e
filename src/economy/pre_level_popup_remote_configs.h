#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct PreLevelPopupRemoteConfigs {
  /// Levels start through that popup.
  static inline bool PreLevelPopupIsActive = true;
  static inline int PreLevelPopupForeshadowLevel = 11;
  /// From this level on a row of wins earns a gift, which a loss takes back.
  static inline int WinStreakGiftUnlockLevel = 45, TargetWinStreakCountForGift = 5;

  BOOST_DESCRIBE_CLASS(PreLevelPopupRemoteConfigs, (),
                       (PreLevelPopupIsActive, PreLevelPopupForeshadowLevel, WinStreakGiftUnlockLevel,
                        TargetWinStreakCountForGift),
                       (), ())
};

}  // namespace Game
