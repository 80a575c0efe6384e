#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

class IPopupEnforcer;

struct ForcedPopupRemoteConfig {
  /// More than these are forgotten, the least important first.
  static inline int MaxEnforcedPopupCount = 1000;
  BOOST_DESCRIBE_CLASS(ForcedPopupRemoteConfig, (), (MaxEnforcedPopupCount), (), ())
};

struct ForcedPopupSaveData {
  /// Of the popups that can wait, those that have opened: the latest stands at the end.
  static inline std::vector<ScreenId> HadTheirTurn;
  BOOST_DESCRIBE_CLASS(ForcedPopupSaveData, (), (HadTheirTurn), (), ())
};

/// Asks all who want to open a popup by themselves, at the moments at which one may. What can wait never opens
/// beside anything else, nor right after a return at which the player was stopped too. There are more of those than
/// such moments, so they take turns: who never had one comes first, then news, then who had it longest ago; offers
/// come last.
class ForcedPopupManager : public Engine::Component {
 public:
  /// Whether somebody would open one now.
  bool IsThereAnyEnforcedPopup() const;
  /// By a window, when they came to the menu last: explanations that can wait do.
  bool WasPlayerStopped() const { return wasStopped; }
  /// By somebody else, on the way into a level: nothing that can wait opens at the next return.
  void NoteStop() { wasStopped = true; }

 protected:
  void OnCreate() override;

 private:
  void OnAdd(IPopupEnforcer* enforcer);
  void OnRemove(IPopupEnforcer* enforcer);
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void OnGameplayFinished(bool success);
  /// Also by what others have put into the menu's queue.
  bool IsStopping() const;
  void Check(const std::function<bool(const IPopupEnforcer&)>& isMeant) { Check(enforcers, isMeant); }
  /// By value: whoever is asked may come or go.
  void Check(std::vector<IPopupEnforcer*> asked, const std::function<bool(const IPopupEnforcer&)>& isMeant);
  std::vector<IPopupEnforcer*> InTurn() const;

  /// The most important first; equal ones in the order in which they came.
  std::vector<IPopupEnforcer*> enforcers;
  bool wasStopped = false;
  BOOST_DESCRIBE_CLASS(ForcedPopupManager, (), (), (), ())
};

}  // namespace UI
