/*
 * Holds facts about the player's sessions as static members, described with Boost.Describe so that
 * generic code can reach them by name.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/date_time.h"

namespace SDK {

struct MarketingSDKSave {
  /// UTC.
  static inline Engine::DateTime FirstSessionDateTime = Engine::DateTime::Unset;
  static inline int SessionCount = 0;
  /// Local time, as text.
  static inline std::string GameLastLeaveTime;
  BOOST_DESCRIBE_CLASS(MarketingSDKSave, (), (FirstSessionDateTime, SessionCount, GameLastLeaveTime), (), ())
};

}  // namespace SDK
