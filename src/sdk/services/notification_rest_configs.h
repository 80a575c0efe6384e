#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/date_time.h"
#include "engine/data/in_range.h"

namespace SDK {

struct NotificationPeriodTime;

/// When notifications rest. The settings of the build say it until a remote value does.
struct NotificationRestConfigs {
  /// "HHmm": here the rest begins, and here it is over.
  static inline std::string NotificationEndTime = "0100", NotificationStartTime = "0800";
  /// What has waited comes within so many hours.
  static inline float NotificationAddTime = 2;
  IN_RANGE(NotificationAddTime, 0, 12)
  /// So many may wait for a morning.
  static inline int MaxDelayedNotificationCount = 3;
  IN_RANGE(MaxDelayedNotificationCount, 0, 100)

  static void Take(const NotificationPeriodTime& settings);
  /// Whether that time lies in the rest of its own day, and how long it then still lasts. False where the rest has
  /// no readable times.
  static bool IsInsideRestrictTime(Engine::DateTime time, Engine::TimeSpan& delay);
  /// Whole seconds.
  static Engine::TimeSpan GetAddRandomSeconds();

  BOOST_DESCRIBE_CLASS(NotificationRestConfigs, (),
                       (NotificationEndTime, NotificationStartTime, NotificationAddTime,
                        MaxDelayedNotificationCount),
                       (), ())
};

}  // namespace SDK
