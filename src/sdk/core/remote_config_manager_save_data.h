#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/data/ordered_map.h"
#include "sdk/core/remote_config_platform.h"

namespace SDK {

/// The tests that the player takes part in, by their id, and what the service knows about the player.
struct RemoteConfigManagerSaveData {
  static inline Engine::OrderedMap<int, UserABConfigData> activeAbTests;
  static inline Engine::OrderedMap<std::string, std::string> userProperties;
  BOOST_DESCRIBE_CLASS(RemoteConfigManagerSaveData, (), (activeAbTests, userProperties), (), ())

  static std::vector<int> GetActiveAbTestIds();
  static const UserABConfigData* GetActiveAbTest(int id) { return activeAbTests.Find(id); }
  static void AddActiveAbTest(const UserABConfigData& test);
  static void RemoveActiveAbTest(int id) { activeAbTests.Erase(id); }
};

}  // namespace SDK
