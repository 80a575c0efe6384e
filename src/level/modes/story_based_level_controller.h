#pragma once

#include "app/i_manager.h"
#include "level/modes/story_based_level.h"

namespace UI {
struct LevelSuccessStoryProperties;
}

namespace Game {

class StoryBasedManager;

/// What the player sees of a won level of the story.
std::shared_ptr<UI::LevelSuccessStoryProperties> MakeWonProperties(const StoryBasedLevelProperties& won);

/// Plays the story's levels, one after the other.
class StoryBasedLevelController : public StagedBasedLevelController, public IInterruptedLevel {
 public:
  StoryBasedLevelController() : StoryBasedLevelController(StagedLevelSave::Of<StoryBasedLevelSaveData>()) {}
  void Initialize() override;
  std::string GetNextLevelId(const GameplayStartConfig& config) const override;
  void SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) override;
  const StoryBasedLevelProperties& Properties() const { return properties; }

  GameBaseType InterruptedType() const override { return GameBaseType::StoryBased; }
  std::shared_ptr<GameplayStartConfig> MakeResumeConfig(std::string startedFrom) override;

  std::unique_ptr<IPlayOnConfigProvider> MakePlayOnConfigProvider() const override;
  LevelPay WinPay() const override;
  LevelScreen WonScreen() const override;

  int& LevelTime() override { return save.levelTime; }
  int& StageTime() override { return save.stageTime; }
  int CurrentStageIndex() const override { return save.currentStageIndex; }
  int LastStageIndex() const override { return save.lastStageIndex; }

 protected:
  void SaveTimes() override { save.SaveTimes(); }
  /// For another run of such levels.
  explicit StoryBasedLevelController(StagedLevelSave& save) : save(save) {}
  virtual StoryBasedManager* FindManager() const;
  /// Of the level to play now.
  virtual int ProgressIndex() const;
  /// Whether the interrupted level is still the one to play; if not, it is forgotten.
  bool KeepsInterruptedLevel();
  void SetCurrentStageIndex(int to) override { save.Set(save.currentStageIndex, to); }
  void SetLastStageIndex(int to) override { save.Set(save.lastStageIndex, to); }
  bool TryGetStagedLevelId(std::string& variant) const override;
  void SetLevelPreparationData() override;
  void SetStagePreparationData() override;
  void SetLevelResultDataContainer(bool success) override;
  void SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) override;

  void Level_OnStarted() override;
  void Level_OnFinished(bool success) override;
  void Level_OnHalted(const std::string& reason) override;
  void Level_OnResumed(const Context& context) override;

  StagedLevelSave& save;
  StoryBasedLevelProperties properties;

 private:
  bool IsResuming() const;
  bool HasChosenLevel() const;
  /// Has the next level ready before the player asks for it.
  void LoadNextLevel();

  Engine::Ref<StoryBasedManager> manager;
  /// A level that testers chose.
  std::string chosenLevelId;
  std::string failSentForSession;
  BOOST_DESCRIBE_CLASS(StoryBasedLevelController, (StagedBasedLevelController), (), (), ())
};

}  // namespace Game
