/*
 * Plans a notification for the time at which the lives will be full again, through a provider
 * registered by an object at namespace level.
 */
#include "app/notifications/notification_provider.h"
#include "app/player_health_remote_configs.h"
#include "app/time_manager.h"
#include "economy/player_health_manager.h"

namespace Game {
namespace {

/// Rings when all lives are back.
class HealthNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::max_health_refilled; }
  int Priority() const override { return 10; }
  std::string_view Data() const override { return "HealthNotification"; }

  void Generate() override {
    using Config = NotificationRemoteConfigs;
    if (!PlayerHealthManager::IsPlayerHealthEnabled() || !Config::IsHealthNotificationActive) return;
    // The limit itself still counts: with a limit of 2, two lives plan a notification and three
    // don't.
    if (PlayerHealthManager::CurrentHealth() > Config::MinLifeLocalNotification) return;
    // A span counted from this moment. If lives are used later, the planned time no longer fits
    // until Generate runs again.
    const float seconds = PlayerHealthManager::GetRemainingSecondsToGainAllHealth();
    SendNotification(TitleText(), AnyVoice("LifeLocalNotificationText"),
                     TimeManager::GetSystemTime().AddSeconds(seconds));
  }
};
const ProvidesNotifications<HealthNotificationProvider> lives(NotificationTurn::Health);

}  // namespace
}  // namespace Game
