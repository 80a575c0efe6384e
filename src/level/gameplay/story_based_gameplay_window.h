#pragma once

#include "level/gameplay/level_based_gameplay_window.h"

namespace Game {
struct StoryBasedLevelProperties;
}

namespace UI {

class HardLevelScreen;
class StageProgressUIAnimationContainer;
class StoryTutorials;

/// The story, its first level, and the seat league.
class StoryBasedGameplayWindow : public LevelBasedGameplayWindow {
 public:
  Game::LevelDifficulty Difficulty() const override;

 protected:
  void Initialize(UIItemColoringController& coloring) override;
  void GameplayFinished() override;
  void OnQuestionListItemLinkClicked(const bool& isPinned, const std::string& characterId) override;
  void SubscribeSignals() override;
  void UnsubscribeSignals() override;
  void OnOpened(bool isResume, bool fromSave) override;
  void OnClosed() override;
  Engine::Task<> PlayIntro(bool isResume, bool fromSave) override;
  void SetLevelText() override;
  bool DontShowStartProcess() const override;
  bool KeepsCharacterOrder() const override;

 private:
  const Game::StoryBasedLevelProperties* Properties() const;
  /// On which board of the level the player is, and how many there are.
  int StageIndex() const;
  int StageCount() const;

  /// The very first win is praised in words.
  void OnLessonOver(bool won);
  void OnStageSuccessfullyCompleted(const Game::GameBaseType& type, const Engine::Ref<Game::LevelBase>& next);

  std::string roundTextLocalizedString;
  Engine::Ref<StageProgressUIAnimationContainer> stageProgress;
  Engine::Ref<StoryTutorials> tutorials;
  Engine::Ref<HardLevelScreen> hardLevelScreen;
  Engine::Ref<Engine::Object> firstWin;
  BOOST_DESCRIBE_CLASS(StoryBasedGameplayWindow, (LevelBasedGameplayWindow), (), (),
                       (roundTextLocalizedString, stageProgress, tutorials, hardLevelScreen, firstWin))
};

}  // namespace UI
