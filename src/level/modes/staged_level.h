#pragma once

#include "level/core/level_controller_base.h"
#include "level/modes/level_queue.h"

namespace Game {

/// What the boards of one level share.
struct StagedBasedLevelProperties {
  /// The entry of the queue that is played, and this play of its board.
  std::string virtualLevelId, virtualLevelSessionId;
  int totalStageCount = 1;
  /// From the second board on: names and hearts go on.
  bool usePreviousStageData = false;
  bool isStageStartWithAutoSeat = false;
};

/// Levels of one or more boards in a row. Hearts and names go on from board to board; a loss on any loses all.
class StagedBasedLevelController : public LevelControllerBase {
 public:
  void SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) override;
  Engine::Task<bool> CanStartLevel(std::shared_ptr<GameplayStartConfig> config, bool showLoading) override;
  void PrepareAndStartLevel() override;
  void ReleaseLevel(const std::string& levelId) override;

  virtual int& StageTime() = 0;
  virtual int CurrentStageIndex() const = 0;
  virtual int LastStageIndex() const = 0;

  Engine::Event<> StageStarted, StagePrepared;
  Engine::Event<bool> StageCompleted;

 protected:
  void OnCreate() override;
  virtual void SetCurrentStageIndex(int to) = 0;
  virtual void SetLastStageIndex(int to) = 0;
  /// The variant to play now, when it has several boards.
  virtual bool TryGetStagedLevelId(std::string& variant) const = 0;
  /// Fills in what differs from board to board.
  virtual void SetStagePreparationData();

  void StartStopWatch() override;
  void PauseStopWatch() override;
  void ResumeStopWatch() override;
  void StopStopWatch() override;
  void ResetStopWatch() override;
  void Level_OnFinished(bool success) override;
  void OnLevelFailApproved() override;

  std::shared_ptr<StagedBasedLevelProperties> staged;

 private:
  Engine::Task<bool> CanStartStagedLevel(std::string variant, GameBaseType type, bool showLoading);
  void FireStagePrepared();
  void PrepareStage();
  void FinishStage();
  void PassToNextStage();

  StopWatch stageWatch;
  bool waitsForNextStage = false;
  BOOST_DESCRIBE_CLASS(StagedBasedLevelController, (LevelControllerBase), (), (), ())
};

}  // namespace Game
