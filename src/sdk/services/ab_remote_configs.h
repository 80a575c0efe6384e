#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace SDK {

/// The tests that are under way: one in each slot, and a list of those that go on for those who are in them.
struct ABRemoteConfigs {
  static inline std::string ABTestConfig1, ABTestConfig2, ABTestConfig3, ABTestConfig4, ABTestConfig5,
      ABTestConfig6, ABTestConfig7, ABTestConfig8, ABTestConfig9, ABTestConfig10;
  static inline std::string LongTermABTestConfigs;
  BOOST_DESCRIBE_CLASS(ABRemoteConfigs, (),
                       (ABTestConfig1, ABTestConfig2, ABTestConfig3, ABTestConfig4, ABTestConfig5, ABTestConfig6,
                        ABTestConfig7, ABTestConfig8, ABTestConfig9, ABTestConfig10, LongTermABTestConfigs),
                       (), ())
};

/// A store catalogue in the place of the one that the game ships.
struct StoreRemoteConfigs {
  static inline std::string StoreInfoConfig;
  BOOST_DESCRIBE_CLASS(StoreRemoteConfigs, (), (StoreInfoConfig), (), ())
};

}  // namespace SDK
