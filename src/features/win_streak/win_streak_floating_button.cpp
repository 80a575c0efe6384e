/*
 * Feeds the menu's floating button for the win streak. The provider turns the saved state and the
 * clock into a footer, a timer or a badge, and is evaluated anew when WinStreakEventDataUpdated
 * arrives. It only reads the saved data; moving the state stays with the manager.
 */
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

using Save = Game::WinStreakEventSaveData;
using Game::WinStreakEventState;

/// The tap itself tells what to open, see `WinStreakRequests`.
class WinStreakDataProvider : public FloatingButtonDataProviderBaseWithManager<Game::WinStreakEventManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::WinStreak; }
  bool CheckCanShow() const override { return IsOpen(); }
  std::string LockedMessage() const override { return "WinStreakEvent/LockedMessage"; }

  void Subscribe() override {
    // The base subscriptions are kept; the event's own signal is added to them.
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    NotifyOn<Game::WinStreakEventDataUpdated>();
  }

  FloatingButtonData EvaluateFloatingData() const override {
    const FloatingButtonData joinable{true, FooterData::Of(FooterState::Joinable), NotifierData::Badge(), {}};
    const Engine::DateTime now = Game::TimeManager::GetSystemTime();
    switch (Save::state) {
      case WinStreakEventState::AvailableForJoining:
        return joinable;
      case WinStreakEventState::OnGoing:
        // Counts down to the end of the day that all phases share.
        return {true, FooterData::WithTimer(Save::endDate, false), {}, {}};
      case WinStreakEventState::FinishFail: {
        // The end of the cooldown is worked out here again, so the button can offer joining even
        // if the manager hasn't left FinishFail yet. A streak lost at 14:00 with 30 minutes to
        // wait shows a timer to 14:30, and the invitation after it.
        const Engine::DateTime again =
            Save::lastFailDate +
            Engine::TimeSpan::Minutes(Game::WinStreakEventRemoteConfigs::WinStreakJoinCooldownInMinsAfterLose);
        if (again < now) return joinable;
        return {true, FooterData::WithTimer(again, false), {}, {}};
      }
      case WinStreakEventState::FinishSuccess:
        return {true, FooterData::Of(FooterState::Finish), {}, {}};
      case WinStreakEventState::RewardClaimed:
        if (now >= Save::nextEventStartDateUTCTime && Save::CurrentPhase <= 2) return joinable;
        return {};
      // Locked and NotAvailable have nothing to show.
      default:
        return {};
    }
  }
};

class WinStreakFloatingButton : public SimpleFloatingButton<WinStreakDataProvider> {
  BOOST_DESCRIBE_CLASS(WinStreakFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(WinStreakFloatingButton)

}  // namespace UI
