/*
 * Brings the extra-heart popup to the screen in two ways: the enforcer offers it by itself when
 * the saved state calls for it, and a request signal opens it with the caller's own completion.
 * Both end in the same screen, but with different properties. The objects at the end register its
 * turn in the menu, its introduction flag and the debug entries.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/introductions.h"
#include "app/screen_id.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "events/framework/counted_levels.h"
#include "level/core/gameplay_signals.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "level/extra_life/extra_life_event_popup.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Game::AppManager;
using Heart = Game::ExtraLifeEventManager;
using Save = Game::ExtraLifeEventSaveData;

/// Opens the popup by itself when there is an extra heart for the first time, and for every one that was earned.
class ExtraLifePopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    // With an active level of 0 or less the popup is never registered here, though the request
    // signal still opens it.
    if (Game::ExtraLifeEventRemoteConfig::ExtraLifeEventActiveLevel > 0) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    if (!Heart::IsCollecting()) return false;
    // The popup before the level explains it, where there is one.
    if (!Save::isInfoPopupOpenedBefore) return !Game::PreLevelPopupRemoteConfigs::PreLevelPopupIsActive;
    if (!Save::isEventJustActivated) return false;
    // The first heart may be told anywhere. With an activationCount of 2 or more it has to wait
    // until the last level is among the counted ones, or until the player has left gameplay.
    return Save::activationCount < 2 || Game::CountedLevels::StoryAndLeague.ContainLast() ||
           !AppManager::IsInGameplay();
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::ExtraLife; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::ExtraLifePopup; }
  // A heart that was earned is a result: it is told before the next level.
  PopupUrgency Urgency() const override {
    return Save::isEventJustActivated ? PopupUrgency::AtOnce : PopupUrgency::CanWait;
  }

 protected:
  void OnCreate() override {
    Listen<Game::ExtraLifePopupRequested>([](bool fromPreLevelPopup, const Engine::Completion<>& closed) {
      OpenScreen(UI::ScreenId::ExtraLifePopup,
                 std::make_shared<ExtraLifeEventPopupProperties>(fromPreLevelPopup, closed));
    });
  }
  WindowPropertiesPtr MakeWindowProperties() const override {
    // The defaults say that it wasn't opened from the popup before the level, so it doesn't jump
    // to the rules alone.
    return std::make_shared<ExtraLifeEventPopupProperties>();
  }

 private:
  BOOST_DESCRIBE_CLASS(ExtraLifePopupEnforcer, (APopUpEnforcer), (), (), ())
};

COMPONENT(ExtraLifePopupEnforcer)

namespace {

const MenuTurn turn(ScreenId::ExtraLifePopup, MenuProcessPriority::ExtraLife);
const Game::Introduction introduction(Save::isInfoPopupOpenedBefore);

int winsToAdd = 1;
const Engine::DebugValue wins("ExtraLife", "ExtraLifeWins", winsToAdd, {.min = 1});
// Reads winsToAdd when it is run, not when it is registered, so a value changed meanwhile counts.
const Engine::DebugAction addWins("ExtraLife", "AddExtraLifeWins",
                                  [] { Heart::IncreaseCurrentStreakFromSR(winsToAdd); });
const Engine::DebugValue streak("ExtraLife", "ExtraLifeStreak", [] { return Save::currentStreak; });

}  // namespace
}  // namespace UI
