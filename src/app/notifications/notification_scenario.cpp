#include <cstdlib>

#include "engine/net/device_notices.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"

namespace Game {
namespace {

using Engine::DeviceNotices;
using Engine::NoticePermission;

/// What the device will show: `expect notices 3`, `expect notice:0 "2026-03-02 19:00 ReminderNotification 1"`, with
/// the badge at the end.
const Engine::ScenarioValue notices([](std::string_view name) -> std::optional<std::string> {
  const auto& all = DeviceNotices::Scheduled();
  if (name == "notices") return std::to_string(all.size());
  if (!name.starts_with("notice:")) return {};
  const auto place = static_cast<std::size_t>(std::atoi(std::string(name.substr(7)).c_str()));
  if (place >= all.size()) return "none";
  const auto& notice = all[place];
  return notice.time.Format("yyyy-MM-dd HH:mm") + " " + notice.data + " " + std::to_string(notice.badge);
});

const Engine::ScenarioWord tapNotice("tap_notice", "tap_notice PLACE", [](const Engine::ScenarioLine& line) {
  if (!DeviceNotices::Open(std::atoi(line[1].c_str()))) throw Engine::ScenarioFailure("there is no such notice");
});

const Engine::DebugValue permission(
    "Notification Settings", "NoticePermission", [] { return DeviceNotices::Permission(); },
    [](NoticePermission to) { DeviceNotices::SetPermission(to); });

}  // namespace
}  // namespace Game
