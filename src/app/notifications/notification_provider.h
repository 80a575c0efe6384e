#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/notifications/notification_remote_configs.h"
#include "engine/core/date_time.h"
#include "engine/data/localisation.h"
#include "engine/data/named_enum.h"

namespace Game {

NAMED_ENUM(NotificationType, daily_retention = 0, daily_rewards = 1, max_health_refilled = 2, progressive_event = 3,
           story = 4, returning_player = 5, win_streak_event = 6, seat_league_end = 7, hatrace_event = 8,
           minigame_event = 9, risingseat_event = 10, mission_event = 11)

/// Who sends notices, in the order in which they are asked.
enum class NotificationTurn {
  Health,
  Reminder,
  MultipleSerie,
  Returning,
  WinStreak,
  SeatLeague,
  DailyRewards,
  HatRace,
  MiniGame,
  RisingSeat,
  Mission,
};

/// One kind of notices. Whenever the player leaves, it sends all that may ring in the days ahead; when the player
/// is back, they are gone. It stands beside its feature, with one line at namespace scope:
///
///   const ProvidesNotifications<RaceNotificationProvider> notices(NotificationTurn::HatRace);
///
/// What it throws costs only its own notices.
class ANotificationProvider {
 public:
  virtual ~ANotificationProvider() = default;

  virtual Game::NotificationType NotificationType() const = 0;
  /// Larger is more important: at night only some are kept for the morning.
  virtual int Priority() const = 0;
  virtual void Generate() = 0;
  /// What the game hears when it is opened from such a notice.
  virtual std::string_view Data() const = 0;

 protected:
  static std::string TitleText();
  /// All that the texts have for it, in the player's language: "Notification/StoryNotif1", "…2" and so on for
  /// "StoryNotif". At least one.
  static std::vector<std::string> Voices(std::string_view term, const Engine::TextParameters& parameters = {});
  static std::string AnyVoice(std::string_view term, const Engine::TextParameters& parameters = {});
  /// The next one each day: who plays every evening doesn't read the same every morning.
  static std::string VoiceOfDay(Engine::DateTime day, std::string_view term,
                                const Engine::TextParameters& parameters = {});
  void SendNotification(const std::string& title, const std::string& body, Engine::DateTime deliveryTime) const;
  /// One a day for so many days. Without the first there is one less, but a single one comes the next day.
  void SendDaily(std::string_view term, Engine::DateTime first, bool withFirst, int days) const;
  /// "Title~Body"; without a "~" it is the body alone.
  void SendSplit(std::string_view text, Engine::DateTime deliveryTime) const;
};

class ProvidesNotificationsBase {
 public:
  using Make = std::unique_ptr<ANotificationProvider> (*)();
  ProvidesNotificationsBase(NotificationTurn turn, Make make);
  /// A new one of each, in their order.
  static std::vector<std::unique_ptr<ANotificationProvider>> MakeAll();
};
template <class Provider>
struct ProvidesNotifications : ProvidesNotificationsBase {
  explicit ProvidesNotifications(NotificationTurn turn)
      : ProvidesNotificationsBase(
            turn, []() -> std::unique_ptr<ANotificationProvider> { return std::make_unique<Provider>(); }) {}
};

class NotificationUtils {
 public:
  /// Today at "HH:mm". Parts that are no numbers count as 0.
  static Engine::DateTime GetDateTimeFromTimeOfDay(std::string_view timeOfDay);
  /// Tomorrow, when that time has passed.
  static Engine::DateTime GetNextAvailableNotificationDate(std::string_view timeOfDay);
};

}  // namespace Game
