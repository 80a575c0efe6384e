/*
 * Lets test scenarios and the debug menu look at the notices that the device has scheduled. The
 * values read DeviceNotices::Scheduled afresh each time, so a place counts only for the list as it
 * stands at that moment. The word taps a notice, and the debug value reads and sets the
 * permission.
 */
#include <cstdlib>

#include "engine/net/device_notices.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"

namespace Game {
namespace {

using Engine::DeviceNotices;
using Engine::NoticePermission;

SCENARIO_VALUE("notices", "How many notices the device will show.") {
  return std::to_string(DeviceNotices::Scheduled().size());
}

SCENARIO_VALUE("notice:PLACE",
               "One of them, from 0, with its badge: \"2026-03-02 19:00 ReminderNotification 1\".") {
  const auto& all = DeviceNotices::Scheduled();
  // A text that is no number gives 0, the first notice. A negative one turns into a huge unsigned
  // number and so ends as "none".
  const auto place = static_cast<std::size_t>(std::atoi(std::string(name).c_str()));
  if (place >= all.size()) return "none";
  const auto& notice = all[place];
  return notice.time.Format("yyyy-MM-dd HH:mm") + " " + notice.data + " " + std::to_string(notice.badge);
}

SCENARIO_VALUE("notice_text:PLACE", "What that one says, without its title.") {
  const auto& all = DeviceNotices::Scheduled();
  const auto place = static_cast<std::size_t>(std::atoi(std::string(name).c_str()));
  return place < all.size() ? all[place].text : "none";
}

SCENARIO_WORD(tap_notice, "PLACE",
              "The player taps the notice that stands at this place of the device's list, from 0.") {
  // Fails the scenario, unlike the values above, which answer "none" for a place that isn't there.
  if (!DeviceNotices::Open(std::atoi(line[1].c_str()))) throw Engine::ScenarioFailure("there is no such notice");
}

const Engine::DebugValue permission(
    "Notification Settings", "NoticePermission", [] { return DeviceNotices::Permission(); },
    [](NoticePermission to) { DeviceNotices::SetPermission(to); });

}  // namespace
}  // namespace Game
