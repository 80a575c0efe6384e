#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/core/signal.h"

namespace Game {

class LevelCharacter;
class LevelSeat;
struct BoosterSpecs;

NAMED_ENUM(BoosterUseFrom, InGame = 0, FailPanel = 1, TutorialPanel = 2, PreLevelPopup = 3)
/// `Learn` costs nothing.
NAMED_ENUM(BoosterUseFor, Use = 0, Continue = 1, Learn = 2)

struct BoosterPreparationParameters {
  Game::BoosterType BoosterType = Game::BoosterType::None;
  BoosterUseFrom boosterUseFrom = BoosterUseFrom::InGame;
  BoosterUseFor boosterUseFor = BoosterUseFor::Use;
  /// Without waiting for a target.
  bool isInstantUsing = false;
  /// Where it was asked for, as a view point of the level's camera.
  std::optional<Engine::Vec2> initializeVPPosition;
};

/// The target that the player chose: a seat for the hint, a clue's characters for the eraser.
struct BoosterExecuteParams {
  Game::BoosterType BoosterType = Game::BoosterType::None;
  Engine::Ref<LevelSeat> seat;
  std::vector<int> correctCharacterIds;

  static BoosterExecuteParams ForHint(LevelSeat& seat);
  static BoosterExecuteParams ForEraser(std::vector<int> correctCharacterIds) {
    return {Game::BoosterType::Eraser, {}, std::move(correctCharacterIds)};
  }
};

struct RequestBoosterSpecs : Engine::Signal<BoosterType, std::function<void(const BoosterSpecs&)>> {};
/// The new amount.
struct BoosterAmountChanged : Engine::Signal<BoosterType, int> {};
/// Gives boosters; whoever sends it has seen to the price.
struct BuyBooster : Engine::Signal<BoosterType, int, DiffInfo> {};
struct BoosterUnlocked : Engine::Signal<BoosterType> {};
struct PrepareBooster : Engine::Signal<BoosterPreparationParameters> {};
struct ExecuteBooster : Engine::Signal<BoosterExecuteParams> {};
struct DisposeBooster : Engine::Signal<BoosterType> {};
struct OnBoostersCreated : Engine::Signal<> {};
/// It waits for a target.
struct OnBoosterPrepared : Engine::Signal<BoosterType, BoosterSpecs> {};
/// At once, and half a second later; with the place where it happened.
struct BoosterExecutedWithNoDelay : Engine::Signal<BoosterType, std::optional<Engine::Vec2>> {};
struct OnBoosterExecuted : Engine::Signal<BoosterType, std::optional<Engine::Vec2>> {};
struct OnBoosterDisposed : Engine::Signal<BoosterType, BoosterSpecs, std::string> {};
struct BoosterPrepareTutorialStarted : Engine::Signal<BoosterType> {};
struct BoosterPrepareTutorialFinished : Engine::Signal<BoosterType> {};
struct BoosterTutorialStatusChanged : Engine::Signal<bool> {};

}  // namespace Game
