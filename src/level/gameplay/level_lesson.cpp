/*
 * Shows the text that explains a level's new word and takes it away once a character is picked. A
 * prepared booster hides the text for a while and a disposed one brings it back. These listeners
 * exist only from Show to Hide, so a booster can't revive a lesson that is over.
 */
#include "level/gameplay/level_lesson.h"

#include "economy/booster_config.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/tutorial_text_panel.h"

namespace UI {

DATA_ASSET(LevelLessons)
COMPONENT(LevelLesson)

void LevelLesson::Show(const std::string& levelId) {
  const std::string* lesson = levelLessons ? levelLessons->lessons.Find(levelId) : nullptr;
  // Without an entry, or without the asset, the text of the level before must still go.
  if (!lesson) return Hide();
  textPanel->SetTerm(*lesson);
  textPanel->Show();
  Listen<CharacterPicked>(&LevelLesson::Hide);
  // A booster that waits has something to say in the same place.
  Listen<Game::OnBoosterPrepared>(&LevelLesson::MakeRoom);
  Listen<Game::OnBoosterDisposed>(&LevelLesson::SayAgain);
}

void LevelLesson::Hide() {
  StopListening<CharacterPicked>(&LevelLesson::Hide);
  StopListening<Game::OnBoosterPrepared>(&LevelLesson::MakeRoom);
  StopListening<Game::OnBoosterDisposed>(&LevelLesson::SayAgain);
  textPanel->Hide();
}

void LevelLesson::MakeRoom() { textPanel->Hide(); }

void LevelLesson::SayAgain() { textPanel->Show(); }

}  // namespace UI
