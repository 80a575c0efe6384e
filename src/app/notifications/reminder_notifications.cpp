/*
 * Two providers that call the player back: one on each of the coming evenings, one after a longer
 * absence. Each registers itself through a global below its class and does its work in Generate,
 * which reads the remote settings anew each time. Since the notices are sent whenever the player
 * leaves, both reckon from the present moment.
 */
#include <cstdlib>

#include "app/notifications/notification_provider.h"
#include "app/time_manager.h"
#include "engine/data/text_parts.h"

namespace Game {
namespace {

using Config = NotificationRemoteConfigs;

/// Every evening, for some days.
class ReminderNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::daily_retention; }
  int Priority() const override { return 10; }
  std::string_view Data() const override { return "ReminderNotification"; }

  void Generate() override {
    if (!Config::IsReminderNotificationActive) return;
    const Engine::DateTime first = NotificationUtils::GetDateTimeFromTimeOfDay(Config::ReminderNotificationTime);
    const auto idle = Engine::TimeSpan::Minutes(Config::ReminderNotificationMinIdleDuration);
    // With 19:00 and 180 minutes, today's reminder is sent only to who leaves before 16:00; at
    // 16:00 sharp it already falls away and the first comes tomorrow.
    const bool isTodayFarEnough = TimeManager::GetSystemTime() < first - idle;
    SendDaily("ReminderNotificationText", first, isTodayFarEnough, Config::ReminderNotificationDayCount);
  }
};
const ProvidesNotifications<ReminderNotificationProvider> reminders(NotificationTurn::Reminder);

/// For who has been away for weeks, at ever longer intervals.
class ReturningNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::returning_player; }
  int Priority() const override { return 11; }
  std::string_view Data() const override { return "ReturningNotification"; }

  void Generate() override {
    if (!Config::IsReturningNotificationActive) return;
    constexpr int daysUntilMissed = 14;
    // Read before anything is sent, so a broken list of intervals throws without leaving half a
    // series behind.
    const auto intervals = Intervals();
    const auto bodies = Voices("ReturningNotificationText");
    auto time = NotificationUtils::GetNextAvailableNotificationDate(Config::ReturningNotificationTime);
    time = time.AddDays(daysUntilMissed);
    for (std::size_t i = 0; i < static_cast<std::size_t>(Config::ReturningNotificationMaxCount); ++i) {
      // The intervals add up, and the last one repeats. "0,3,7,14,30" puts the notices 14, 17, 24,
      // 38, 68 and 98 days after the first free 19:00, and so on by 30.
      time = time.AddDays(intervals[std::min(i, intervals.size() - 1)]);
      // The texts take turns by the number of the notice: with 3 of them the fourth notice has the
      // first text again.
      SendNotification(TitleText(), bodies[i % bodies.size()], time);
    }
  }

 private:
  static std::vector<int> Intervals() {
    std::vector<int> days;
    // std::stoi throws on a part that doesn't start with a number.
    for (const std::string_view part : Engine::Split(Config::ReturningNotificationDayInterval, ','))
      days.push_back(std::stoi(std::string(part)));
    return days;
  }
};
const ProvidesNotifications<ReturningNotificationProvider> returning(NotificationTurn::Returning);

}  // namespace
}  // namespace Game
