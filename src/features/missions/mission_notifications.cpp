/*
 * Plans three reminders for each coming week of missions and hands them to the live ops
 * notifications. Whether they apply depends on remote switches and on the feature being unlocked.
 * Times are hours counted from each Monday, so the same offsets serve every week.
 */
#include "app/notifications/live_ops_notifications.h"
#include "features/missions/mission_event_data.h"

namespace Game {
namespace {

/// On Monday and Friday evenings, and on Sundays before the week's missions end.
class MissionEventNotificationProvider : public ALiveOpsEventNotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::mission_event; }
  std::string_view Data() const override { return "MissionEventNotification"; }

 protected:
  LiveOpsEventType EventType() const override { return LiveOpsEventType::Mission; }
  std::string_view TextPrefix() const override { return "Mission"; }
  bool PerEventToggle() const override { return Config::IsMissionEventNotificationActive; }
  int CooldownHours() const override { return Config::MissionCooldownHours; }
  bool IsEventActiveAndUnlocked() const override {
    // Missions may run without notifications, so both switches must be on, and the player must
    // have unlocked the feature.
    return MissionEventRemoteConfig::MissionsActive && MissionEventRemoteConfig::MissionNotifActive &&
           MissionEventSaveData::Unlocked;
  }
  std::vector<ScheduledNotificationSlot> GetUpcomingSlots() const override {
    // From the start of Monday, the Friday slot lies at 96 + 21 = 117 hours and the Sunday slot at
    // 144 + 21 = 165, three hours before the week's 168 are over.
    constexpr int evening = 21, friday = 4 * 24, sunday = 6 * 24;  // hours
    using Engine::TimeSpan;
    std::vector<ScheduledNotificationSlot> slots;
    for (const Engine::DateTime monday : Mondays(Config::MissionNotificationWeekCount)) {
      slots.push_back({LiveOpsNotificationKind::Custom, monday + TimeSpan::Hours(evening), monday.AddDays(7)});
      slots.push_back(
          {LiveOpsNotificationKind::Custom, monday + TimeSpan::Hours(friday + evening), monday.AddDays(7)});
      slots.push_back(
          {LiveOpsNotificationKind::EndingSoon, monday + TimeSpan::Hours(sunday + evening), monday.AddDays(7)});
    }
    return Within(Config::MissionNotificationWeekCount, std::move(slots));
  }

 private:
  using Config = NotificationRemoteConfigs;
};
const ProvidesNotifications<MissionEventNotificationProvider> missions(NotificationTurn::Mission);

}  // namespace
}  // namespace Game
