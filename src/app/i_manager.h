#pragma once

#include <memory>
#include <optional>
#include <string>

#include "app/game_types.h"
#include "app/unlock_conditions.h"
#include "engine/core/task.h"

namespace Game {

class GameplayStartConfig;
struct DiffInfo;
struct RewardData;

/// A feature that the application drives: a component below the application's object, which finds it there.
class IManager {
 public:
  virtual ~IManager() = default;
  /// Lower ones first, equal ones in the order of the tree.
  virtual int Priority() const { return 0; }
  /// The remote values stand. All managers hear this before the first is initialised.
  virtual void OnRemoteConfigLoaded() {}
  virtual void Initialize() {}
  /// Other remote values were taken over while the game runs.
  virtual void OnRemoteRefetchedAfterInitialize(RemoteFetchReason /*reason*/) {}
};

/// A feature that the player has to reach. It says so with `AddUnlockable`, and from then on it is told when its
/// conditions hold.
class IUnlockable {
 public:
  virtual ~IUnlockable() = default;
  virtual bool Locked() const = 0;
  /// Switched on at all.
  virtual bool Available() const = 0;
  virtual UnlockConditionsToBeOrd UnlockConditions() const = 0;
  virtual void Unlock() = 0;
  virtual void Lock() = 0;
};

/// A manager that needs some time before the first menu may be seen.
class IPreMenuReadinessProvider {
 public:
  virtual ~IPreMenuReadinessProvider() = default;
  virtual Engine::Task<> WaitForReadinessAsync() = 0;
  /// Longer than this it isn't waited for.
  virtual float ReadinessTimeoutSeconds() const { return 5; }
};

/// What a run opens with in the place of the menu: a level, if there is one to begin with or to go on with.
class IFirstScreen {
 public:
  virtual ~IFirstScreen() = default;
  /// False: the menu.
  virtual Engine::Task<bool> OpenFirstScreen() = 0;
};

/// A kind of levels that can go on after the game was closed in the middle of one.
class IInterruptedLevel {
 public:
  virtual ~IInterruptedLevel() = default;
  virtual GameBaseType InterruptedType() const = 0;
  /// None when that level is no longer the one to play: then what was saved of it is forgotten.
  virtual std::shared_ptr<GameplayStartConfig> MakeResumeConfig(std::string startedFrom) = 0;
};

/// A manager that gives some rewards in its own way: lives, avatars, minutes of a booster that is still locked.
class IRewardGiver {
 public:
  virtual ~IRewardGiver() = default;
  /// Nothing: it isn't its reward. False: it is, and nothing could be given.
  virtual std::optional<bool> TryGive(const RewardData& reward, const DiffInfo& why) = 0;
};

}  // namespace Game
