/*
 * Fits the level window to story-based levels: difficulty, stage and title are read afresh from
 * the running level and its controller at each call, with plain defaults where these are missing.
 */
#include "ui/gameplay/story_based_gameplay_window.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/modes/story_based_level.h"
#include "ui/gameplay/zoom_slide.h"

namespace UI {

COMPONENT(StoryBasedGameplayWindow)

using Game::GameBaseType;

// Null without a level, or when its properties are of another kind; callers have to check.
const Game::StoryBasedLevelProperties* StoryBasedGameplayWindow::Properties() const {
  return Level() ? dynamic_cast<const Game::StoryBasedLevelProperties*>(&Level()->Properties()) : nullptr;
}

Game::LevelDifficulty StoryBasedGameplayWindow::Difficulty() const {
  return Properties() ? Properties()->levelDifficulty : Game::LevelDifficulty::Normal;
}

// Counts from zero, and is also 0 for a level without stages.
int StoryBasedGameplayWindow::StageIndex() const {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  const auto* staged = gameplay ? dynamic_cast<const Game::StagedBasedLevelController*>(
                                      gameplay->GetMultipleLevelManager()->CurrentLevelController())
                                : nullptr;
  return staged ? staged->CurrentStageIndex() : 0;
}

// A level without stages counts as a single one.
int StoryBasedGameplayWindow::StageCount() const {
  const auto* level = dynamic_cast<const Game::StoryBasedLevel*>(Level());
  return level && level->Stage() ? level->Stage()->totalStageCount : 1;
}

bool StoryBasedGameplayWindow::DontShowStartProcess() const {
  // The start belongs to the first stage: index 0 leaves the choice to the base class, 1 and above
  // skip it.
  return LevelBasedGameplayWindow::DontShowStartProcess() || StageIndex() > 0;
}

void StoryBasedGameplayWindow::OnOpened(bool, bool) {
  zoomSlide->Self().SetActive(Game::StoryBasedLevelSaveData::IsTutorialCompleted);
}

void StoryBasedGameplayWindow::SetLevelText() {
  if (!Properties()) return;
  const GameBaseType type = Properties()->GetGameBaseType();
  levelTitle->SetActive(type != GameBaseType::StoryBasedTutorial);
  if (type == GameBaseType::StoryBasedTutorial) return;
  const bool isLeague = type == GameBaseType::SeatLeague;
  // A league round takes its number from the level's own progress index, other levels from the
  // player's saved level. The tutorial has returned by now, with its title hidden.
  const std::int64_t number = isLeague ? Properties()->levelProgressIndex : Game::GlobalSaveData::Level.Amount();
  levelText->SetTerm(isLeague ? roundTextLocalizedString : levelTextLocalizedString,
                     {{"LVL_COUNT", std::to_string(number)}});
}

}  // namespace UI
