#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/core/task.h"
#include "engine/data/named_enum.h"

namespace Engine {

NAMED_ENUM(NoticePermission, NotAsked = 0, Allowed = 1, Denied = 2)

/// What the device tells the player while nobody plays.
struct DeviceNotice {
  int id = 0;
  /// Local.
  DateTime time;
  std::string title, text;
  /// For the game, when it is opened from this notice.
  std::string data;
  std::string channel;
  /// On the game's icon; 0: none.
  int badge = 0;
  /// Seconds until it comes again; 0: only once.
  double repeat = 0;
  BOOST_DESCRIBE_CLASS(DeviceNotice, (), (id, time, title, text, data, channel, badge, repeat), (), ())
};

/// The device's own notices. They lie in "notices.json" beside the saved game; while the game's window stays open
/// behind others, those that are due appear on the desktop.
class DeviceNotices {
 public:
  static NoticePermission Permission();
  static void SetPermission(NoticePermission to);
  /// The device's own question. Who draws it sets this. There is no answer when the game ends meanwhile.
  static inline std::function<void(Completion<std::optional<bool>>)> AskPlayer;

  /// Nothing while the player doesn't allow it.
  static void Schedule(const std::vector<DeviceNotice>& notices);
  static const std::vector<DeviceNotice>& Scheduled();
  /// Those that were shown, and are still there.
  static const std::vector<DeviceNotice>& Shown();
  static void CancelScheduled(std::optional<int> id = {});
  static void Dismiss(std::optional<int> id = {});
  /// Shows what is due.
  static void ShowDue();

  /// The player opens the game from this notice, by its place among all that are there.
  static bool Open(int place);
  /// The notice that the game was opened from, once.
  static std::optional<DeviceNotice> TakeOpened();
};

}  // namespace Engine
