#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/i_manager.h"
#include "app/screen_id.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "level/level_screens.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"

namespace Game {

struct RateUsRemoteConfigs {
  static inline bool RateUsAvailable = true;
  /// From so many stars on the store hears of it too.
  static inline int RateUsPopUpStar = 5;
  /// Won levels after which the player is asked.
  static inline std::vector<int> RateUsPopUpLevels{14, 30};
  /// Behind the last of them: the days between two questions.
  static inline int RateUsPopupCycleDays = 7;
  BOOST_DESCRIBE_CLASS(RateUsRemoteConfigs, (),
                       (RateUsAvailable, RateUsPopUpStar, RateUsPopUpLevels, RateUsPopupCycleDays), (), ())
};

struct RateUsSaveData {
  /// The store's own dialog has been there.
  static inline bool isShown = false;
  /// The player would have said it there, and there was no place for it yet.
  static inline bool waitsForStore = false;
  static inline Engine::DateTime LastTimePreratingShown = Engine::DateTime::Min;  // local
  /// The player's level then.
  static inline int LastLevelPreratingShown = 0;
  BOOST_DESCRIBE_CLASS(RateUsSaveData, (),
                       (isShown, waitsForStore, LastTimePreratingShown, LastLevelPreratingShown), (), ())
};

/// Knows when players may be asked how they like the game.
class RateUsManager : public Engine::Component, public IManager, public IAsksAfterWin {
 public:
  /// Once for each of the levels, later once in a while, and never again after the store's dialog.
  static bool CanShowRateUs();
  bool WillAskAfterWin() const override { return CanShowRateUs(); }
  /// They are being asked now.
  static void NoteShown();
  static void ShowNative();
  static void DontRate();

  BOOST_DESCRIBE_CLASS(RateUsManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  /// Over the popup that shows what was won.
  Engine::Task<> AskAfterWin();
};

}  // namespace Game

namespace UI {

/// Asks on the way to the menu. After a win the manager does.
class PreratingPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override;
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::RateUs; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::PreRatingPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }
  BOOST_DESCRIBE_CLASS(PreratingPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
