#pragma once

#include "ui/gameplay/level_based_gameplay_window.h"

namespace Game {
struct StoryBasedLevelProperties;
}

namespace UI {

/// The story, its first level, and the seat league.
class StoryBasedGameplayWindow : public LevelBasedGameplayWindow {
 public:
  Game::LevelDifficulty Difficulty() const override;

 protected:
  void OnOpened(bool isResume, bool fromSave) override;
  void SetLevelText() override;
  bool DontShowStartProcess() const override;

 private:
  const Game::StoryBasedLevelProperties* Properties() const;
  /// On which board of the level the player is, and how many there are.
  int StageIndex() const;
  int StageCount() const;

  std::string roundTextLocalizedString;
  BOOST_DESCRIBE_CLASS(StoryBasedGameplayWindow, (LevelBasedGameplayWindow), (), (), (roundTextLocalizedString))
};

}  // namespace UI
