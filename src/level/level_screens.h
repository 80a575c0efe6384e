#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"

namespace Game {

class GameplayController;
class MultipleLevelManager;
struct GameStateChangeContainer;

/// A manager that asks the player something over the result of a won level: no advertisement comes before that.
class IAsksAfterWin {
 public:
  virtual bool WillAskAfterWin() const = 0;

 protected:
  ~IAsksAfterWin() = default;
};

}  // namespace Game

namespace UI {

struct PreLevelPopupProperties;
struct StartStoryGameplayFromUI;

/// Opens what comes before, during and after a level: the popup before it, news of a booster, how it ended, and
/// the way to a new attempt.
class LevelScreens : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void OnStartRequested(const StartStoryGameplayFromUI& request);
  static void OfferLeague();
  void OnGameplayStateChanged(const Game::GameStateChangeContainer& change);
  void OnControl();
  void OnWon(const Game::MultipleLevelManager& levels);
  void OnLost(const Game::GameplayController& gameplay);
  void OnLevelFailApproved();
  static void OfferAgain(const std::shared_ptr<PreLevelPopupProperties>& properties);
  BOOST_DESCRIBE_CLASS(LevelScreens, (), (), (), ())
};

}  // namespace UI
