#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

class CountedLevels;
class GameplayStartConfig;

/// The road into a level and out of it as the application sees it: what it costs and gives, what is remembered for
/// a start after a crash, and where the player goes next. Each step of a level passes here once.
class LevelFlow : public Engine::Component, public IFirstScreen {
 public:
  /// Whether lives allow a level. Remembers when it is the unlimited ones that do.
  static bool CanStartGamePlay();
  /// Whether losing the level in play costs a life and ends what counts wins in a row.
  static bool IsAtStake();
  /// Whether an event that counts these levels gains or loses anything with the one in play.
  static bool CountsFor(const CountedLevels& levels);
  /// Leaves the level for the menu, and there for the place from which it was played.
  static void ReturnMenu(ReturnToMenuState state, bool forceMainMenu = false);

  Engine::Task<bool> OpenFirstScreen() override;

 protected:
  void OnCreate() override;

 private:
  using Config = std::shared_ptr<GameplayStartConfig>;

  void OnStartGameplay(const Config& config);
  Engine::Task<> Run(Config config);
  Engine::Task<bool> Start(Config config);
  static void RememberLevel();
  void OnRetryGame(RetryReason reason, const std::vector<BoosterType>& boosters);
  void OnSuccessToNextLevel();

  void OnGameplayFinished(bool success);
  static void EarnProgress();
  /// The player gave up, or left.
  void OnGameFailed();
  void OnReturnToMenu();
  void CountWinStreak(bool won);

  /// How to go on with the level in which the last run ended; none when there was none, or it is out of date.
  Config TakeInterruptedLevel();

  bool starting = false;
  BOOST_DESCRIBE_CLASS(LevelFlow, (), (), (), ())
};

}  // namespace Game
