/*
 * Plans the daily notices that the gifts are there. Generate asks for the next date at the
 * configured time and hands it to SendDaily with the number of days, unless notices of this kind
 * are off or the feature is missing, unavailable or locked.
 */
#include "app/app_manager.h"
#include "app/notifications/notification_provider.h"
#include "app/time_manager.h"
#include "features/daily_chain/daily_chain_reward_manager.h"

namespace Game {
namespace {

/// Every morning: the day's gifts are there.
class DailyRewardsNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::daily_rewards; }
  int Priority() const override { return 8; }
  std::string_view Data() const override { return "DailyRewardsNotification"; }

  void Generate() override {
    using Config = NotificationRemoteConfigs;
    const auto* manager = AppManager::GetManager<DailyChainRewardManager>();
    if (!Config::DailyRewardsNotificationActive || !manager || !manager->Available() || manager->Locked()) return;
    const auto first = NotificationUtils::GetNextAvailableNotificationDate(Config::DailyRewardsNotificationTime);
    const bool isToday = TimeManagerHelper::IsInSameDay(first, TimeManager::GetSystemTime());
    // False only if the first date is today and something was already claimed today. A first date
    // of tomorrow gives true, whatever was claimed.
    SendDaily("DailyRewardsNotificationText", first, !isToday || !manager->IsAnyRewardClaimedToday(),
              Config::DailyRewardsNotificationDayCount);
  }
};
const ProvidesNotifications<DailyRewardsNotificationProvider> gifts(NotificationTurn::DailyRewards);

}  // namespace
}  // namespace Game
