/*
 * Schedules the weekly reminder that the ride is about to end. The provider answers the base class
 * from remote config and from the event manager, and it counts the event as active only when the
 * manager exists, is unlocked and is available. The constant at the end puts the provider forward
 * under its own notification turn.
 */
#include "app/app_manager.h"
#include "app/notifications/live_ops_notifications.h"
#include "features/balloon_rise/balloon_rise_event_manager.h"

namespace Game {
namespace {

/// On Thursday evenings: the ride ends soon.
class RisingSeatEventNotificationProvider : public ALiveOpsEventNotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::risingseat_event; }
  std::string_view Data() const override { return "RisingSeatEventNotification"; }

 protected:
  LiveOpsEventType EventType() const override { return LiveOpsEventType::RisingSeat; }
  std::string_view TextPrefix() const override { return "RisingSeat"; }
  bool PerEventToggle() const override { return Config::IsRisingSeatEventNotificationActive; }
  int CooldownHours() const override { return Config::RisingSeatCooldownHours; }
  bool IsEventActiveAndUnlocked() const override {
    const auto* manager = AppManager::GetManager<BalloonRiseEventManager>();
    return manager && !manager->Locked() && manager->Available();
  }
  std::vector<ScheduledNotificationSlot> GetUpcomingSlots() const override {
    // Counted in hours from the start of Monday: 3 days and 21 hours make 93, which is Thursday
    // 21:00. The slot's second time, Monday plus 4 days, is the start of Friday, three hours
    // later.
    constexpr int thursdayEvening = 3 * 24 + 21;
    std::vector<ScheduledNotificationSlot> slots;
    for (const Engine::DateTime monday : Mondays(Config::RisingSeatNotificationWeekCount))
      slots.push_back({LiveOpsNotificationKind::EndingSoon, monday + Engine::TimeSpan::Hours(thursdayEvening),
                       monday.AddDays(4)});
    return Within(Config::RisingSeatNotificationWeekCount, std::move(slots));
  }

 private:
  using Config = NotificationRemoteConfigs;
};
const ProvidesNotifications<RisingSeatEventNotificationProvider> balloon(NotificationTurn::RisingSeat);

}  // namespace
}  // namespace Game
