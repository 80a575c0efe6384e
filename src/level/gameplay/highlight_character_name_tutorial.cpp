/*
 * Points a hand at a name in a clue and fits two holes around that clue's parent and the waiting
 * characters. Positions are read after a wait, so placing runs as a routine, and starts anew when
 * the screen is resized.
 */
#include "level/gameplay/highlight_character_name_tutorial.h"

#include "engine/canvas/layout.h"
#include "engine/canvas/mask.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/clickable_question_text.h"
#include "level/gameplay/question_list_view.h"
#include "ui/widgets/tutorial_hand.h"

namespace UI {

COMPONENT(HighlightCharacterNameTutorial)

void HighlightCharacterNameTutorial::StartTutorial(const QuestionListView& clues,
                                                   const CharacterListView& waiting) {
  StopTutorialAndHide();
  questions = clues;
  characters = waiting;
  Listen<Engine::ScreenResized>(&HighlightCharacterNameTutorial::PointAnew);
  PointAnew();
}

void HighlightCharacterNameTutorial::StopTutorialAndHide() {
  StopListening<Engine::ScreenResized>(&HighlightCharacterNameTutorial::PointAnew);
  placing.Stop();
  tutorialTapWidget->Self().SetActive(false);
  Self().SetActive(false);
}

void HighlightCharacterNameTutorial::PointAnew() {
  // An earlier placing may still be waiting for its frame; after two quick resizes just the last
  // one goes on.
  placing.Stop();
  placing = StartTask(PlaceHand());
}

Engine::Task<> HighlightCharacterNameTutorial::PlaceHand() {
  // Every clue has its height by then.
  co_await Engine::NextFrame();
  co_await Engine::EndOfFrame();
  const ClickableQuestionText* text = questions->GetClickableQuestionForTutorial();
  // With no clue to point at, a first start stays hidden, and a resize leaves everything as it
  // stood.
  if (!text) co_return;
  questionHole->FitTo(*text->Self().Parent());
  charactersHole->FitTo(characters->Self());
  const Engine::Vec2 name = text->GetNearestLinkWorldPos();
  tutorialTapWidget->Self().SetPosition({name.x + 0.05f, name.y - 0.1f});
  tutorialTapWidget->Self().SetActive(true);
  // Switched on last, when holes and hand are in place.
  Self().SetActive(true);
}

}  // namespace UI
