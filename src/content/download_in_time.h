#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/task.h"
#include "engine/data/in_range.h"

namespace Game {

struct LevelAddressableRemoteData {
  /// How many levels ahead are kept on the device.
  static inline int AddressableMaxCachedStoryBasedLevelCount = 30;
  IN_RANGE(AddressableMaxCachedStoryBasedLevelCount, 0, 1000)
  /// Up to this level only the levels until there are fetched.
  static inline int AddressableStartCachingLevel = 11;
  IN_RANGE(AddressableStartCachingLevel, 0, 1000)
  /// Seconds that a player waits for a level.
  static inline int AddressableLoadingLevelTimeout = 15;
  IN_RANGE(AddressableLoadingLevelTimeout, 1, 300)
  static inline bool AddressableLoadingTextEnabled = true;
  BOOST_DESCRIBE_CLASS(LevelAddressableRemoteData, (),
                       (AddressableMaxCachedStoryBasedLevelCount, AddressableStartCachingLevel,
                        AddressableLoadingLevelTimeout, AddressableLoadingTextEnabled),
                       (), ())
};

/// For a player who waits: for all of them together no longer than they may be asked to. What hasn't arrived by
/// then goes on coming, with a new connection, while the player does something else.
Engine::Task<bool> DownloadInTime(std::vector<std::string> keys);

}  // namespace Game
