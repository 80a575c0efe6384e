/*
 * Holds the hours in which notifications rest and works out whether a time falls into them. The
 * values are static and can be replaced by Take or by whatever else writes to them, so each check
 * parses both times anew.
 */
#include "sdk/services/notification_rest_configs.h"

#include <cmath>

#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "sdk/core/settings.h"

namespace SDK {

REMOTE_CLASS(NotificationRestConfigs)

namespace {

using Config = NotificationRestConfigs;
constexpr const char* Category = "Notification Settings";
const Engine::DebugValue restBegins(Category, "NotificationEndTime", Config::NotificationEndTime);
const Engine::DebugValue restEnds(Category, "NotificationStartTime", Config::NotificationStartTime);
const Engine::DebugValue spread(Category, "NotificationAddTime", Config::NotificationAddTime,
                                {.min = 0, .max = 12});
const Engine::DebugValue waiting(Category, "MaxDelayedNotificationCount", Config::MaxDelayedNotificationCount,
                                 {.min = 0, .max = 100});

}  // namespace

void NotificationRestConfigs::Take(const NotificationPeriodTime& settings) {
  NotificationEndTime = settings.endHour;
  NotificationStartTime = settings.startHour;
  NotificationAddTime = settings.addMaxHours;
  MaxDelayedNotificationCount = settings.maxQueueCount;
}

bool NotificationRestConfigs::IsInsideRestrictTime(Engine::DateTime time, Engine::TimeSpan& delay) {
  delay = {};
  const std::string day = time.Format("MMddyyyy");
  auto begins = Engine::DateTime::Parse(day + NotificationEndTime, "MMddyyyyHHmm");
  auto ends = Engine::DateTime::Parse(day + NotificationStartTime, "MMddyyyyHHmm");
  if (!begins || !ends) return false;
  // With 2200 to 0800, 23:00 moves the end to tomorrow and leaves 9 hours, while 07:00 moves the
  // beginning to yesterday and leaves 1 hour.
  if (*begins > *ends) {  // over midnight: since the evening before, or from this one on
    const bool isMorning = time <= *ends;
    begins = begins->AddDays(isMorning ? -1 : 0);
    ends = ends->AddDays(isMorning ? 0 : 1);
  }
  // Filled outside the rest too, so it counts only when the result is true: with 0100 to 0800,
  // 09:00 gives minus one hour.
  delay = *ends - time;
  return *begins <= time && time <= *ends;
}

Engine::TimeSpan NotificationRestConfigs::GetAddRandomSeconds() {
  // An add time of 2 hours draws from 0 to 7200 seconds, rounded down.
  return Engine::TimeSpan::Seconds(std::floor(Engine::Random::Shared().Range(0.f, NotificationAddTime * 3600)));
}

}  // namespace SDK
