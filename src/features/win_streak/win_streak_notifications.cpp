/*
 * Plans the reminders for the win streak. Generate takes the first free date, asks whether the
 * climb can go on or be joined at that moment, and sends one notification per configured day. The
 * saved state and dates decide about the first day, while later days invite to join without a
 * check.
 */
#include "app/app_manager.h"
#include "app/notifications/notification_provider.h"
#include "features/win_streak/win_streak_event_manager.h"

namespace Game {
namespace {

/// Calls the player back to the climb, or to the next one.
class WinStreakEventNotificationProvider : public ANotificationProvider {
 public:
  Game::NotificationType NotificationType() const override { return Game::NotificationType::win_streak_event; }
  int Priority() const override { return 13; }
  std::string_view Data() const override { return "WinStreakNotification"; }

  void Generate() override {
    using Config = NotificationRemoteConfigs;
    const auto* manager = AppManager::GetManager<WinStreakEventManager>();
    // The manager may be missing, so it is tested before Locked is asked.
    if (!Config::IsWinStreakEventNotificationActive || !manager || manager->Locked()) return;
    const auto first = NotificationUtils::GetNextAvailableNotificationDate(Config::WinStreakEventNotificationTime);
    Engine::DateTime time = first;
    for (int i = 0; i < Config::WinStreakEventNotificationDayCount; ++i) {
      // Only the first reminder can speak of going on; from the second on it is about joining.
      const bool goesOn = i == 0 && CanContinueAt(first);
      if (i == 0 && !goesOn && !CanJoinAt(first)) continue;
      // The days add up: i = 0, 1, 2, 3 gives 0, 1, 3 and 6 days after the first.
      time = time.AddDays(i);  // ever further apart
      const char* term = goesOn ? "WinStreakContinueNotif" : "WinStreakJoinNotif";
      SendNotification(TitleText(), VoiceOfDay(first.AddDays(i), term), time);
    }
  }

 private:
  using Save = WinStreakEventSaveData;

  // Strictly before the end. CanJoinAt takes over from the end date itself, so a running climb
  // never fits both.
  static bool CanContinueAt(Engine::DateTime time) {
    return Save::state == WinStreakEventState::OnGoing && time < Save::endDate;
  }

  static bool CanJoinAt(Engine::DateTime time) {
    const bool isNextOpen = time >= Save::nextEventStartDateUTCTime;
    switch (Save::state) {
      case WinStreakEventState::AvailableForJoining:
      case WinStreakEventState::FinishFail:
        return true;
      case WinStreakEventState::OnGoing:
        return time >= Save::endDate && isNextOpen;
      case WinStreakEventState::Locked:
        return false;
      default:
        // States not named above, such as a claimed reward, wait for the next start date.
        return isNextOpen;
    }
  }
};
const ProvidesNotifications<WinStreakEventNotificationProvider> climb(NotificationTurn::WinStreak);

}  // namespace
}  // namespace Game
