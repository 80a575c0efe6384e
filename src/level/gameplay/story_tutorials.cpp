/*
 * Picks at most one explanation when a level opens and takes it away when the level closes. Open
 * tries them in a fixed order: the first seat, names, a booster tutorial that was begun earlier,
 * the pinch gesture, and otherwise the lesson of the level. Later steps arrive as signals, so the
 * handlers check what is active before they act. A tutorial about names or pinching is saved as
 * passed only when its own handler ends it. Prepare has to come before Open, because the tutorials
 * work on the two lists it stores.
 */
#include "level/gameplay/story_tutorials.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/introductions.h"
#include "economy/booster_config.h"
#include "engine/canvas/layout.h"
#include "engine/data/register.h"
#include "level/core/camera_zoom_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/booster_tutorial.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/first_seat_tutorial.h"
#include "level/gameplay/highlight_character_name_tutorial.h"
#include "level/gameplay/level_lesson.h"
#include "level/gameplay/question_list_view.h"
#include "level/gameplay/zoom_pinch_tutorial.h"
#include "level/modes/story_based_level.h"

namespace UI {

COMPONENT(StoryTutorials)

using Game::BoosterType;
using Game::GlobalSaveData;
using Boosters = Game::BoosterSystemSaveData;
using Pinch = Game::ZoomPinchRemoteConfig;

const Game::Introduction names(GlobalSaveData::IsHighlightCharacterTutorialPassed);
const Game::Introduction pinch(GlobalSaveData::IsZoomPinchTutorialPassed);

void StoryTutorials::OnCreate() {
  // The lesson follows the first-seat tutorial instead of competing with it. The level is checked
  // because Close clears it.
  Listen(firstSeatTutorial->Learned, [this] {
    if (level) levelLesson->Show(level->LevelId());
  });
  Listen<Game::BoosterUnlockPopupClosed>(&StoryTutorials::TryStartBoosterTutorial);
  Listen<Game::CharacterScrollAnimationOfTapTutorialFinished>(&StoryTutorials::OnNameFound);
}

void StoryTutorials::Prepare(CharacterListView& characters, QuestionListView& questions) {
  characterListView = characters;
  questionListView = questions;
}

void StoryTutorials::Open(const Game::QuestionBasedLevel& to, bool isFromSave) {
  // Clears whatever the previous level left behind, including its pinch listeners, so that nothing
  // is subscribed twice. It has to precede the assignment below, since Close resets the level.
  Close();
  level = to;
  if (to.Properties().GetGameBaseType() == Game::GameBaseType::StoryBasedTutorial)
    return firstSeatTutorial->StartTutorial(*characterListView, to.Properties().characterNames);
  if (TeachesNames()) return highlightCharacterNameTutorial->StartTutorial(*questionListView, *characterListView);
  // Every booster that was introduced counts as begun, also where its tutorial is off.
  if (Game::BoosterSystemRemoteConfig::InGameBoostersTutorialActive)
    for (const BoosterType type : {BoosterType::Hint, BoosterType::Eraser})
      if (Boosters::IsTutorialStartedAndNotCompleted(type)) return TryStartBoosterTutorial(type);
  if (!TeachesPinch(isFromSave)) return levelLesson->Show(to.LevelId());
  zoomPinchTutorial->StartTutorial();
  Listen<Game::ZoomPinchSliderUpdated>(&StoryTutorials::OnPinched);
  Listen<Game::ZoomPinchTutorialSkipped>(&StoryTutorials::OnPinched);
}

// Can be called at any time and repeatedly. It marks nothing as passed, so a tutorial cut short by
// leaving the level can be offered again.
void StoryTutorials::Close() {
  // A booster tutorial may still be waiting for its frame. Without this it could start after the
  // level has closed.
  starting.Stop();
  level = nullptr;
  firstSeatTutorial->StopTutorialAndHide();
  levelLesson->Hide();
  highlightCharacterNameTutorial->StopTutorialAndHide();
  hintBoosterTutorial->StopTutorialAndHide();
  eraseBoosterTutorial->StopTutorialAndHide();
  StopListening<Game::ZoomPinchSliderUpdated>(&StoryTutorials::OnPinched);
  StopListening<Game::ZoomPinchTutorialSkipped>(&StoryTutorials::OnPinched);
  zoomPinchTutorial->StopTutorialAndHide();
}

// Names

bool StoryTutorials::TeachesNames() {
  // Holds for a single value of the saved level. A player who gets past it without finishing the
  // tutorial is not taught names later.
  return GlobalSaveData::Level.Amount() == 4 && !GlobalSaveData::IsHighlightCharacterTutorialPassed;
}

bool StoryTutorials::TakesName(bool isPinned, const std::string& characterId) {
  if (!highlightCharacterNameTutorial->IsTutorialActive()) return false;
  // In an interrupted level they may sit already: the list has nobody to scroll to.
  if (isPinned)
    OnNameFound();
  else
    Engine::Dispatch<Game::HighlightCharacterWithAnimation>(characterId);
  // An unpinned name is taken: the highlight scrolls to the character, and the tutorial stays
  // active until the signal of the finished scroll reaches OnNameFound. A pinned name ends the
  // tutorial here, but the tap is left to the window's usual handling.
  return !isPinned;
}

void StoryTutorials::OnNameFound() {
  // The scroll signal can also come when no tutorial is running, and then nothing may be saved.
  if (!highlightCharacterNameTutorial->IsTutorialActive()) return;
  highlightCharacterNameTutorial->StopTutorialAndHide();
  GlobalSaveData::Set(GlobalSaveData::IsHighlightCharacterTutorialPassed, true);
}

// Boosters

void StoryTutorials::TryStartBoosterTutorial(BoosterType type) {
  if (!Game::BoosterSystemRemoteConfig::InGameBoostersTutorialActive) return;
  // The values are passed as parameters and not captured, because the lambda object dies at the
  // end of this statement while the coroutine goes on. Parameters are kept in the coroutine's own
  // frame.
  starting = StartTask([](StoryTutorials* self, BoosterType booster) -> Engine::Task<> {
    co_await Engine::NextFrame();
    const auto* story = dynamic_cast<const Game::StoryBasedLevel*>(self->level.Get());
    // The level is read after the wait. With none set, or with one of another kind, the cast gives
    // null and the tutorial is dropped quietly.
    if (!story) co_return;
    if (booster == BoosterType::Hint) self->hintBoosterTutorial->TryStart(*story);
    if (booster == BoosterType::Eraser) self->eraseBoosterTutorial->TryStart(*story, *self->questionListView);
  }(this, type));
}

// Two fingers

bool StoryTutorials::TeachesPinch(bool isFromSave) const {
  // The level is used without a check, so this may be called only after Open has set it. The
  // properties may be of another type, and then the answer is no.
  const auto* properties = dynamic_cast<const Game::StoryBasedLevelProperties*>(&level->Properties());
  return Pinch::IsPinchTutorialActive && Pinch::IsPinchActive && !isFromSave &&
         GlobalSaveData::Level.Amount() >= Pinch::PinchTutorialLevel &&
         !GlobalSaveData::IsZoomPinchTutorialPassed && properties &&
         properties->levelDifficulty == Game::LevelDifficulty::Normal && Boosters::UnlockedButNotNotified().empty();
}

// Handles both the gesture and the skip. Unsubscribing from both first means that further slider
// updates cannot save the flag or send the event again.
void StoryTutorials::OnPinched() {
  StopListening<Game::ZoomPinchSliderUpdated>(&StoryTutorials::OnPinched);
  StopListening<Game::ZoomPinchTutorialSkipped>(&StoryTutorials::OnPinched);
  zoomPinchTutorial->StopTutorialAndHide();
  GlobalSaveData::Set(GlobalSaveData::IsZoomPinchTutorialPassed, true);
  Game::TallybirdEventHelper::SendPinchTutorialStateEvent();
}

}  // namespace UI
