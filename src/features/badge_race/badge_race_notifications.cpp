/*
 * Plans the notifications for the races of the coming weeks. For each Monday and each configured
 * race SlotOf yields one slot or none, and the collected list goes through Within with the same
 * number of weeks. The times come from remote configuration, not from the race the player is in.
 */
#include "app/app_manager.h"
#include "app/notifications/live_ops_notifications.h"
#include "features/badge_race/badge_race_event_manager.h"

namespace Game {
namespace {

class HatRaceEventNotificationProvider : public ALiveOpsEventNotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::hatrace_event; }
  std::string_view Data() const override { return "HatRaceEventNotification"; }

 protected:
  LiveOpsEventType EventType() const override { return LiveOpsEventType::HatRace; }
  std::string_view TextPrefix() const override { return "Common"; }
  bool PerEventToggle() const override { return Config::IsHatRaceEventNotificationActive; }
  bool IsEventActiveAndUnlocked() const override {
    const auto* manager = AppManager::GetManager<BadgeRaceEventManager>();
    // Without a manager the event counts as inactive.
    return manager && !manager->Locked() && manager->Available();
  }

  std::vector<ScheduledNotificationSlot> GetUpcomingSlots() const override {
    std::vector<ScheduledNotificationSlot> slots;
    for (const Engine::DateTime monday : Mondays(Config::HatRaceNotificationWeekCount))
      for (const BadgeRaceConfigurationItem& race : BadgeRaceRemoteConfig::BadgeRaceConfigurationItems())
        if (const auto slot = SlotOf(race, monday)) slots.push_back(*slot);
    return Within(Config::HatRaceNotificationWeekCount, std::move(slots));
  }

 private:
  using Config = NotificationRemoteConfigs;

  /// The races of the weekend are long: one calls in the middle. The first of the week says when it ends, the other
  /// when it begins.
  static std::optional<ScheduledNotificationSlot> SlotOf(const BadgeRaceConfigurationItem& race,
                                                         Engine::DateTime monday) {
    const int startHour = BadgeRaceRemoteConfig::BadgeRaceStartUTCTime;
    // Weekday 1 is the Monday itself, hence the -1: a first weekday of 5 and a start hour of 8
    // give the Friday, 8 hours after the time in monday.
    const Engine::DateTime start = monday.AddDays(race.FirstWeekday() - 1) + Engine::TimeSpan::Hours(startHour);
    const Engine::DateTime end = race.GetEndDate(start, startHour);
    // A race from Friday calls on Saturday at its start hour.
    if (race.badgeRaceType == BadgeRaceType::Weekend)
      return ScheduledNotificationSlot{LiveOpsNotificationKind::Custom, start.AddDays(1), end};
    // Other types get no notification, and the caller skips the empty result.
    if (race.badgeRaceType != BadgeRaceType::Weekday) return {};
    if (race.FirstWeekday() > 1) return ScheduledNotificationSlot{LiveOpsNotificationKind::Started, start, end};
    // Left for a weekday race that starts on Monday: with an end on Thursday at 08:00 and a
    // threshold of 3 hours it calls at 05:00.
    return ScheduledNotificationSlot{LiveOpsNotificationKind::EndingSoon,
                                     end - Engine::TimeSpan::Hours(Config::HatRaceEndingSoonThresholdHours), end};
  }
};
const ProvidesNotifications<HatRaceEventNotificationProvider> hats(NotificationTurn::HatRace);

}  // namespace
}  // namespace Game
