/*
 * Picks the explanation for a level: a tutorial level starts with the first seat, and its lesson
 * follows when Learned fires; other levels go straight to the lesson.
 */
#include "ui/gameplay/tutorials/story_tutorials.h"

#include "engine/canvas/layout.h"
#include "engine/data/register.h"
#include "level/core/question_based_level.h"
#include "ui/gameplay/character_list_view.h"
#include "ui/gameplay/tutorials/first_seat_tutorial.h"
#include "ui/gameplay/tutorials/level_lesson.h"

namespace UI {

COMPONENT(StoryTutorials)

void StoryTutorials::OnCreate() {
  Listen(firstSeatTutorial->Learned, [this] { levelLesson->Show(levelId); });
}

void StoryTutorials::Open(const Game::QuestionBasedLevel& level, CharacterListView& characters) {
  // Ends what the former level left open. The id is kept because the Learned handler needs it
  // later.
  Close();
  levelId = level.LevelId();
  if (level.Properties().GetGameBaseType() == Game::GameBaseType::StoryBasedTutorial)
    firstSeatTutorial->StartTutorial(characters, level.Properties().characterNames);
  else
    levelLesson->Show(levelId);
}

void StoryTutorials::Close() {
  firstSeatTutorial->StopTutorialAndHide();
  levelLesson->Hide();
}

}  // namespace UI
