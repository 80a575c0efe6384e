/*
 * Decides when the popups of the win streak appear and with which properties. WinStreakRequests
 * turns signals and the floating button into screens, either queued for the menu or opened at
 * once. Two enforcers bring up the invitation and the waiting reward by themselves when their
 * conditions hold. The objects at namespace scope set the turns on the menu, tie further signals
 * to their screens, and prepare the save data of players who are already past the introduction.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/introductions.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/event_join_popup_enforcer.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_joinable_popup.h"
#include "features/win_streak/win_streak_popup.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::WinStreakEventRemoteConfigs;
using Form = Game::WinStreakEventPopupAnimationState;
using Game::AppState;
using Game::WinStreakEventState;
using Manager = Game::WinStreakEventManager;
using Priority = MenuProcessPriority;
using Reason = WinStreakJoinPopupReason;
using Save = Game::WinStreakEventSaveData;

/// Opens the popups of the win streak, at once or in their turn on the menu.
class WinStreakRequests : public Engine::Component {
 protected:
  void OnCreate() override {
    // Queued, not opened, so it takes its turn among the other things the menu has to show.
    Listen<Game::ShowWinStreakEventPopup>([](Form form) {
      EnqueuePopupToMenuProcessQueue(Priority::WinStreakEvent, ScreenId::WinStreakPopup,
                                     std::make_shared<WinStreakEventPopupProperties>(form));
    });
    // The loss doesn't wait for the menu. Queued tower popups are removed first, and the
    // completion goes along in the properties, to be called when the popup closes.
    Listen<Game::ShowWinStreakFailImmediately>([](const Engine::Completion<>& shown) {
      // The steps that were won before are no news any more.
      Engine::Dispatch<RemoveMenuProcess>(std::string(Engine::NameOf(ScreenId::WinStreakPopup)), true);
      OpenScreen(ScreenId::WinStreakPopup, std::make_shared<WinStreakEventPopupProperties>(Form::Lose, shown));
    });
    Listen<Game::ShowWinStreakJoinOnPhaseComplete>([] {
      EnqueuePopupToMenuProcessQueue(
          Priority::WinStreakEvent, ScreenId::WinStreakJoinablePopup,
          std::make_shared<WinStreakJoinablePopupProperties>(Reason::AvailableForJoining));
    });
    Listen<Common::ButtonClicked>([](CustomButtonType type) {
      // The signal comes for other buttons too, so the type has to be checked.
      if (type == CustomButtonType::WinStreakFloatingButton) OpenFromMenu();
    });
  }

 private:
  static void OpenFromMenu() {
    const auto* manager = Game::AppManager::GetManager<Manager>();
    // Failed and joinable share one popup, and failed wins when it comes to the reason. These
    // checks go before the saved state, so the tower is what remains when there is nothing to join
    // or collect.
    if (manager->IsEventJoinable() || manager->IsEventFailed())
      OpenScreen(ScreenId::WinStreakJoinablePopup,
                 std::make_shared<WinStreakJoinablePopupProperties>(
                     manager->IsEventFailed() ? Reason::Fail : Reason::AvailableForJoining));
    else if (Save::state == WinStreakEventState::FinishSuccess)
      OpenScreen(ScreenId::WinStreakSuccessPopup);
    else
      OpenScreen(ScreenId::WinStreakPopup, std::make_shared<WinStreakEventPopupProperties>());
  }
  BOOST_DESCRIBE_CLASS(WinStreakRequests, (), (), (), ())
};

// Supplies the facts for the join invitation: whether the event is available, whether an
// invitation is due, and how often and whether it was shown. What follows from them is left to the
// base class.
class WinStreakJoinPopupEnforcer : public AEventJoinPopupEnforcer {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::WinStreakJoin; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::WinStreakJoinablePopup; }

 protected:
  bool IsAvailable() const override { return Config::WinStreakEventAvailable; }
  Invitation CurrentInvitation() const override {
    const auto* manager = Game::AppManager::GetManager<Manager>();
    // The null check has to stay first, as the calls after it need the manager. All four
    // conditions must hold before the player is invited.
    return {manager && !manager->Locked() && manager->IsEventJoinable() && Config::WinStreakEventAutoPopup,
            Save::IsJoinPopupShown, Save::AutoPopCount};
  }
  WindowPropertiesPtr MakeWindowProperties() const override {
    return std::make_shared<WinStreakJoinablePopupProperties>(Reason::AvailableForJoining);
  }

 private:
  BOOST_DESCRIBE_CLASS(WinStreakJoinPopupEnforcer, (AEventJoinPopupEnforcer), (), (), ())
};

/// Coins are waiting for the player.
class WinStreakSuccessPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  // Registers after the remote config has arrived, not at creation.
  void OnRemoteConfigLoaded() override { RegisterForcePopup(); }
  bool CanEnforcePopup() const override {
    // Two rewards lead to the same popup, the one at the top and the one in the middle; the popup
    // finds out itself which it is.
    return Save::state == WinStreakEventState::FinishSuccess || Manager::IsMidRewardDue();
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::WinStreakSuccess; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::WinStreakSuccessPopup; }
  BOOST_DESCRIBE_CLASS(WinStreakSuccessPopupEnforcer, (APopUpEnforcer), (), (), ())
};

const MenuTurn turns[] = {{ScreenId::WinStreakSuccessPopup, Priority::WinStreakEventSuccess},
                          {ScreenId::WinStreakJoinablePopup, Priority::WinStreakEvent}};
// These two signals carry no data, so the screens read what they need from the save data.
const Opens<Game::ShowWinStreakMatching> matching(ScreenId::WinStreakMatchingPopup, Priority::WinStreakEvent);
const Opens<Game::ShowWinStreakSuccess> success(ScreenId::WinStreakSuccessPopup, Priority::WinStreakEvent);

// Players at level 16 or above are put in the state of someone who has already met the event:
// unlocked, invited and free to join. At level 15 or below nothing is touched.
const Game::Introduction introduction([] {
  // Only for who is past it: a scenario about it begins one level earlier.
  if (Game::GlobalSaveData::Level.Amount() < 16) return;
  Save::unlocked = Save::IsJoinPopupShown = true;
  Save::state = WinStreakEventState::AvailableForJoining;
  Save::nextEventStartDateUTCTime = Engine::DateTime::Max;
  Save::AutoPopCount = 2;
  // Comes last so that the values set above are the ones stored.
  Save::Save();
});

COMPONENT(WinStreakRequests)
COMPONENT(WinStreakJoinPopupEnforcer)
COMPONENT(WinStreakSuccessPopupEnforcer)

}  // namespace UI
