#pragma once

#include <boost/describe/class.hpp>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

struct LevelResultDataContainer;

struct ExtraLifeEventRemoteConfig {
  /// Below 1 there is no such event.
  static inline int ExtraLifeEventActiveLevel = 30;
  static inline int ExtraLifeEventWinRequirement = 10;
  /// 0: only who has the extra heart can lose the row; else every lost level ends it.
  static inline int ExtraLifeEventMode = 0;
  BOOST_DESCRIBE_CLASS(ExtraLifeEventRemoteConfig, (),
                       (ExtraLifeEventActiveLevel, ExtraLifeEventWinRequirement, ExtraLifeEventMode), (), ())
};

struct ExtraLifeEventSaveData {
  /// Goes on counting when the heart is earned.
  static inline int currentStreak = 0;
  /// Before the last win.
  static inline int lastStreak = 0;
  /// The popup before a level lets the bar empty, once.
  static inline bool requestResetAnimation = false;
  static inline bool isInfoPopupOpenedBefore = false, IsPreLevelTutorialShow = false;
  static inline bool isEventJustActivated = false, showEventStartedAlertInGame = false;
  static inline int activationCount = 0;

  static void Save();
  BOOST_DESCRIBE_CLASS(ExtraLifeEventSaveData, (),
                       (currentStreak, lastStreak, requestResetAnimation, isInfoPopupOpenedBefore,
                        IsPreLevelTutorialShow, isEventJustActivated, showEventStartedAlertInGame, activationCount),
                       (), ())
};

/// After enough won levels every level begins with one more heart, until one is lost.
class ExtraLifeEventManager : public Engine::Component, public IManager {
 public:
  static bool Available();
  /// Levels begin with the heart.
  static bool IsActivated();
  /// The next level shows that it has begun, once.
  static bool IsStartedAlertOwed() { return ExtraLifeEventSaveData::showEventStartedAlertInGame; }
  static void SetStartedAlertShown();

  void OnRemoteConfigLoaded() override;

 protected:
  void OnCreate() override;

 private:
  static void OnLevelFinished(const LevelResultDataContainer& result);
  static void OnWon();
  static void OnLost();
  BOOST_DESCRIBE_CLASS(ExtraLifeEventManager, (), (), (), ())
};

}  // namespace Game
