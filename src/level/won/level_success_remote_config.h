#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/in_range.h"

namespace UI {

struct LevelSuccessRemoteConfig {
  /// Applied when the values arrive; the next opening shows the button again.
  static inline bool IsNextLevelButtonActive = true;
  /// The button for the plain reward comes later than the rest: so many seconds, and so long.
  static inline bool DelayedNextLevelButton = false;
  static inline float NextLevelButtonDelay = 0.5f, NextLevelButtonFadeIn = 0.5f;
  IN_RANGE(NextLevelButtonDelay, 0, 10)
  IN_RANGE(NextLevelButtonFadeIn, 0, 10)
  /// Above this level of the story the reward can be multiplied.
  static inline int LevelWinMultiplierUnlockLevel = 10;
  /// A won level leads straight into the next one, up to this level of the story.
  static inline bool SeamlessLevelActive = false;
  static inline int SeamlessLevelActiveLevelCount = 8;
  BOOST_DESCRIBE_CLASS(LevelSuccessRemoteConfig, (),
                       (IsNextLevelButtonActive, DelayedNextLevelButton, NextLevelButtonDelay,
                        NextLevelButtonFadeIn, LevelWinMultiplierUnlockLevel, SeamlessLevelActive,
                        SeamlessLevelActiveLevelCount),
                       (), ())
};

}  // namespace UI
