#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "level/core/level_controller_base.h"

namespace Game {

struct PlayOnBoostRepeatFailRemoteData;

enum class LevelStatus {
  None,
  Started,
  FinishSuccess,
  FinishFail,
  FinishFailApproved,
  Halted,
  FinishFailRevive,
  Cleared
};

/// Runs the level of whatever game type is played: picks its controller, lets it make and start the level, and
/// tells what becomes of it.
class MultipleLevelManager : public Engine::Component {
 public:
  void InitializeControllers();
  Engine::Task<bool> CanStartLevel(std::shared_ptr<GameplayStartConfig> config, bool showLoading);
  /// Makes, prepares and starts the level, all inside the call. Throws when that isn't possible; no half-made
  /// level remains.
  void StartGameBase(GameplayStartConfig& config);
  /// After a continue.
  LevelBase* ResumeGameBase(const PlayOnResumeContext& context, bool fromSave);
  void ClearActiveLevel();

  LevelControllerBase* CurrentLevelController() const { return controller.Get(); }
  LevelBase* CurrentLevel() const { return controller ? controller->ActiveLevel() : nullptr; }
  GameBaseType CurrentGameBaseType() const;
  LevelEndingCondition EndingCondition() const;
  /// Of the last level that finished or was halted.
  const LevelResultDataContainer& LastResult() const { return result; }
  /// Hearts that a continue adds after so many fails; the last rule that is reached counts.
  const std::vector<PlayOnBoostRepeatFailRemoteData>& PlayOnBoostRepeatFailConfigs();
  /// By which the popup before a level picks its theme.
  int GetStoryBasedCompletedLevelsCount() const;
  template <class T>
  T* Controller() const {
    return Self().GetInChildren<T>();
  }

  Engine::Event<LevelStatus> LevelStatusChanged;
  Engine::Event<Engine::Ref<LevelBase>> LevelCreated;

 protected:
  void OnCreate() override;

 private:
  LevelControllerBase& ControllerFor(GameBaseType type) const;
  void ListenToController();
  void ForgetController();
  void OnLevelPreprepared();
  void OnLevelStarted() { LevelStatusChanged(LevelStatus::Started); }
  void OnLevelFinished(bool success);
  void OnLevelHalted();
  void OnLevelFailApproved();
  void KeepResult();

  void OnPauseReason(const std::string& reason);
  void OnUnPause(const std::string& reason);
  void OnApplicationFocus(bool focused);
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& finished);
  void OnClosedOnGameplay();

  std::vector<LevelControllerBase*> controllers;
  Engine::Ref<LevelControllerBase> controller;
  Engine::Ref<LevelItemPoolManager> itemPoolManager;
  LevelResultDataContainer result;
  std::optional<std::vector<PlayOnBoostRepeatFailRemoteData>> repeatFailBoosts;
  /// Of the level that plays: when it is to be let go of, its object may be gone.
  std::string currentLevelId;

  BOOST_DESCRIBE_CLASS(MultipleLevelManager, (), (), (), (itemPoolManager))
};

}  // namespace Game
