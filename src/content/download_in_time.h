#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/task.h"

namespace Game {

struct LevelAddressableRemoteData {
  /// How many levels ahead are kept on the device.
  static inline int AddressableMaxCachedStoryBasedLevelCount = 30;
  /// Up to this level only the levels until there are fetched.
  static inline int AddressableStartCachingLevel = 11;
  /// Seconds that a player waits for a level.
  static inline int AddressableLoadingLevelTimeout = 15;
  static inline bool AddressableLoadingTextEnabled = true;
  BOOST_DESCRIBE_CLASS(LevelAddressableRemoteData, (),
                       (AddressableMaxCachedStoryBasedLevelCount, AddressableStartCachingLevel,
                        AddressableLoadingLevelTimeout, AddressableLoadingTextEnabled),
                       (), ())
};

/// For a player who waits: no longer than they may be asked to. The download itself goes on after that.
Engine::Task<bool> DownloadInTime(std::string key);

}  // namespace Game
