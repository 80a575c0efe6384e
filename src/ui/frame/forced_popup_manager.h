#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace UI {

class IPopupEnforcer;
enum class PopupEnforcerPriority;

struct ForcedPopupRemoteConfig {
  /// More than these are forgotten, the least important first.
  static inline int MaxEnforcedPopupCount = 1000;
  BOOST_DESCRIBE_CLASS(ForcedPopupRemoteConfig, (), (MaxEnforcedPopupCount), (), ())
};

/// Asks all who want to open a popup by themselves, at the moments at which one may.
class ForcedPopupManager : public Engine::Component {
 public:
  /// Whether somebody would open one now.
  bool IsThereAnyEnforcedPopup() const;

 protected:
  void OnCreate() override;

 private:
  void OnAdd(IPopupEnforcer* enforcer);
  void OnRemove(IPopupEnforcer* enforcer);
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void OnGameplayFinished(bool success);
  void Check(const std::function<bool(PopupEnforcerPriority)>& isMeant);

  /// The most important first; equal ones in the order in which they came.
  std::vector<IPopupEnforcer*> enforcers;
  BOOST_DESCRIBE_CLASS(ForcedPopupManager, (), (), (), ())
};

}  // namespace UI
