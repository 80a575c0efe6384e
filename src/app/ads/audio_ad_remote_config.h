#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/in_range.h"

namespace Game {

/// Advertisements that are heard while the player goes on.
struct AudioAdRemoteConfig {
  static inline bool IsAudioAdsActive = false, IsAudioAdsActiveInLevel = false, IsAudioAdsActiveInMiniGames = false;
  /// From this level of the story on.
  static inline int AudioAdsStartLevel = 16;
  // In seconds
  static inline int AudioAdsLevelStartDelay = 5, AudioAdsLoopInterval = 90, AudioAdCheckIntervalSeconds = 3;
  IN_RANGE(AudioAdCheckIntervalSeconds, 1, 3600)
  static inline int AudioAdNextInterRemaining = 0, AudioAdAfterInterDelay = 0;
  /// None when so few wait for their seats.
  static inline int CancelAudioAdsOnLastCharacters = 2;
  static inline int AudioAdPlatformIndex = 0;
  BOOST_DESCRIBE_CLASS(AudioAdRemoteConfig, (),
                       (IsAudioAdsActive, IsAudioAdsActiveInLevel, IsAudioAdsActiveInMiniGames, AudioAdsStartLevel,
                        AudioAdsLevelStartDelay, AudioAdsLoopInterval, AudioAdCheckIntervalSeconds,
                        AudioAdNextInterRemaining, AudioAdAfterInterDelay, CancelAudioAdsOnLastCharacters,
                        AudioAdPlatformIndex),
                       (), ())
};

}  // namespace Game
