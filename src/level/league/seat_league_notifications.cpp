/*
 * Prepares the notification for the end of a league that the player has joined, timed by the saved
 * end date and moved out of the night. The constant at the end registers the provider, and
 * Generate looks up both managers anew each time.
 */
#include "app/app_manager.h"
#include "app/notifications/notification_provider.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"

namespace Game {
namespace {

/// Tells who is in the league that it is over, at a friendly hour.
class SeatLeagueEventNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::seat_league_end; }
  int Priority() const override { return 6; }
  std::string_view Data() const override { return "SeatLeagueEndNotification"; }

  void Generate() override {
    const auto* league = AppManager::GetManager<SeatLeagueManager>();
    if (!NotificationRemoteConfigs::IsSeatLeagueEventNotificationActive || !league || !league->IsStarted()) return;
    const auto* story = AppManager::GetManager<StoryBasedLevelManager>();
    // Without a story manager the story counts as not over.
    const bool isStoryOver = story && story->IsCompleted();
    SendSplit(AnyVoice(isStoryOver ? "SeatLeagueEndNotifResult" : "SeatLeagueEndNotifNewLevels"),
              AtFriendlyHour(SeatLeagueSaveData::EndDate.ToLocal()));
  }

 private:
  // Expects local time. 06:20 becomes 09:20, keeping its minutes; 23:40 becomes 09:00 the next
  // day; 22:30 stays, since only hours above 22 are moved.
  static Engine::DateTime AtFriendlyHour(Engine::DateTime time) {
    constexpr int morning = 9, evening = 22;
    if (time.Hour() < morning) return time + Engine::TimeSpan::Hours(morning - time.Hour());
    if (time.Hour() > evening) return time.Date().AddDays(1) + Engine::TimeSpan::Hours(morning);
    return time;
  }
};
const ProvidesNotifications<SeatLeagueEventNotificationProvider> leagueEnd(NotificationTurn::SeatLeague);

}  // namespace
}  // namespace Game
