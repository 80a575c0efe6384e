#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/record.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/counted_levels.h"

namespace Game {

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
  static inline bool Unlocked = false;
  /// Goes on counting when the heart is earned.
  static inline int currentStreak = 0;
  /// Before the last win.
  static inline int lastStreak = 0;
  /// The popup before a level lets the bar empty, once.
  static inline bool requestResetAnimation = false;
  static inline bool isInfoPopupOpenedBefore = false, IsPreLevelTutorialShow = false;
  /// The heart is new, and the menu hasn't said so yet.
  static inline bool isEventJustActivated = false;
  static inline int activationCount = 0;
  static inline bool showEventStartedAlertInGame = false;

  static void Save();
  BOOST_DESCRIBE_CLASS(ExtraLifeEventSaveData, (),
                       (Unlocked, currentStreak, lastStreak, requestResetAnimation, isInfoPopupOpenedBefore,
                        IsPreLevelTutorialShow, isEventJustActivated, activationCount, showEventStartedAlertInGame),
                       (), ())
};
JSON_NAMES(ExtraLifeEventSaveData, "Unlocked", "_currentStreak", "_lastStreak", "_requestResetAnimation",
           "isInfoPopupOpenedBefore", "IsPreLevelTutorialShow", "isEventJustActivated", "activationCount",
           "showEventStartedAlertInGame")

/// After enough won levels every level begins with one more heart, until one is lost. It has no end, and runs on
/// every day.
class ExtraLifeEventManager : public BaseEventManager {
 public:
  static constexpr const CountedLevels& Levels = CountedLevels::StoryLeagueSeriesAndDaily;

  /// Won levels count.
  static bool IsCollecting();
  /// Levels begin with the heart.
  static bool IsActivated();
  /// The next level shows that it has begun, once.
  static bool IsStartedAlertOwed() { return ExtraLifeEventSaveData::showEventStartedAlertInGame; }
  static void SetStartedAlertShown();
  /// As if so many levels were won, up to the heart.
  static void IncreaseCurrentStreakFromSR(int amount);

  Game::GameEventID GameEventID() const override;
  bool IsEventOnGoing() const override { return IsCollecting(); }
  bool IsCurrentEventCompleted() const override { return !IsCollecting(); }
  Engine::DateTime CurrentEventEndTime() const override { return Engine::DateTime::Max; }

  UnlockConditionsToBeOrd UnlockConditions() const override;
  void OnRemoteConfigLoaded() override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void OnGameIsClosedOrCrashedOnGameplay() override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override {
    return {ExtraLifeEventSaveData::Unlocked, ExtraLifeEventRemoteConfig::ExtraLifeEventActiveLevel > 0, {}};
  }

 private:
  static void OnWon();
  static void OnLost();
  static void ResetCurrentStreak();
  BOOST_DESCRIBE_CLASS(ExtraLifeEventManager, (BaseEventManager), (), (), ())
};

}  // namespace Game
