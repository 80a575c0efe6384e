#pragma once

#include "level/modes/saved_level.h"
#include "level/modes/staged_level.h"
#include "level/modes/story_level_save_data.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

struct StoryBasedLevelProperties : QuestionBasedLevelProperties {
  GameBaseType GetGameBaseType() const override { return gameBaseType; }
  GameBaseType gameBaseType = GameBaseType::StoryBased;
  LevelDifficulty levelDifficulty = LevelDifficulty::Normal;
  /// Coins for winning, and what watching an advertisement makes of them.
  int rewardAmount = 0, rewardedGoldMultiplier = 1;
  /// Crowns, in the league.
  int winProgressAmount = 0;
};

/// A level of the story or the league: reports everything to the mode's saved data, and slides in after a won
/// board.
class StoryBasedLevel : public SavedLevel {
 public:
  void SetStage(std::shared_ptr<StagedBasedLevelProperties> to, StagedLevelSave& into) {
    stage = std::move(to);
    save = &into;
  }
  const StagedBasedLevelProperties* Stage() const { return stage.get(); }
  /// Which of its boards the player has come to, from 0.
  int StageIndex() const { return save ? save->currentStageIndex : 0; }

 protected:
  LevelSave& Save() const override { return *save; }
  void OnLevelPrepared() override;
  void OnLevelFinished(bool success, bool immediate) override;
  bool CheckUseSavedNames() const override;

 private:
  void TakeHeartsAlong();
  /// When the window has made room for this board: that moves the view.
  void ComeAfterPreviousStage();
  void SlideIn();

  std::shared_ptr<StagedBasedLevelProperties> stage;
  StagedLevelSave* save = nullptr;
  /// Shows the board before, on its way out.
  Engine::Ref<Engine::SpriteRenderer> previousBoard;
  BOOST_DESCRIBE_CLASS(StoryBasedLevel, (SavedLevel), (), (), (previousBoard))
};

}  // namespace Game
