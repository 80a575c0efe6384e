#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/date_time.h"

namespace SDK {

enum class PermissionStatus { NotDetermined, Denied, Authorized, Provisional, Ephemeral, RequestPending };

/// How a notification shows; they add up.
enum class NotificationPresentation { Alert = 1, Badge = 2, Sound = 4, Vibrate = 8 };

/// One notification, as it is sent and remembered.
struct NotificationInfo {
  std::optional<int> Identifier;
  std::string Title, Text;
  /// Comes back when the game is opened from it.
  std::string Data;
  /// The number on the game's icon.
  std::optional<int> Badge;
  /// Local.
  Engine::DateTime DeliveryTime;
  /// Larger is more important; below 0 it is never put off to the morning.
  int Priority = 0;
  /// It was put off to the morning.
  bool Delayed = false;
  BOOST_DESCRIBE_CLASS(NotificationInfo, (),
                       (Identifier, Title, Text, Data, Badge, DeliveryTime, Priority, Delayed), (), ())
};

/// What is asked for when one is sent.
struct NotificationRequest {
  std::string Title, Body, Data;
  int Priority = 0;
  bool IsRepeated = false;
  /// Empty: the usual one.
  std::string ChannelId;
  bool ShowInForeground = false;
};

/// A kind of notifications that the player can switch off in the device's settings.
struct GameNotificationChannel {
  enum class NotificationStyle { None = 0, NoSound = 2, Default = 3, Popup = 4 };
  enum class PrivacyMode { Secret = -1, Private = 0, Public = 1 };

  std::string Id, Name, Description;
  bool ShowsBadge = true, ShowLights = false, Vibrates = true, HighPriority = false;
  NotificationStyle Style = NotificationStyle::Popup;
  PrivacyMode Privacy = PrivacyMode::Public;
  std::optional<std::vector<int>> VibrationPattern;
};

}  // namespace SDK
