/*
 * Points a hand from one waiting character to its seat and limits the list to that character until
 * the seat is taken. StartTutorial clears any earlier run, listens and starts a routine that asks
 * the level for a character until PointAt is called back. A pick hides the hand and the text, a
 * wrong drop brings them back, and a correct one ends the tutorial and fires Learned.
 */
#include "level/gameplay/first_seat_tutorial.h"

#include "app/character_names.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/layout.h"
#include "engine/core/application.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/core/input_release_status.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/gameplay_helper.h"
#include "level/gameplay/tutorial_text_panel.h"
#include "ui/widgets/tutorial_hand.h"

namespace UI {

COMPONENT(FirstSeatTutorial)

void FirstSeatTutorial::StartTutorial(CharacterListView& list, const Engine::OrderedMap<int, std::string>& to) {
  // Also drops the listeners of an earlier run, so that none is registered twice.
  StopTutorialAndHide();
  characterListView = list;
  names = to;
  Self().SetActive(true);
  Listen<CharacterPicked>(&FirstSeatTutorial::OnCharacterPicked);
  Listen<CharacterReleaseAnimCompleted>(&FirstSeatTutorial::OnCharacterPlaced);
  Listen<Engine::ScreenResized>(&FirstSeatTutorial::PointAnew);
  Listen<Engine::LocalizationUpdated>(&FirstSeatTutorial::PointAnew);
  PointAnew();
}

void FirstSeatTutorial::StopTutorialAndHide() {
  beginning.Stop();
  StopListening<Engine::ScreenResized>(&FirstSeatTutorial::PointAnew);
  StopListening<Engine::LocalizationUpdated>(&FirstSeatTutorial::PointAnew);
  StopListening<CharacterPicked>(&FirstSeatTutorial::OnCharacterPicked);
  StopListening<CharacterReleaseAnimCompleted>(&FirstSeatTutorial::OnCharacterPlaced);
  // There is no list yet when StartTutorial calls this for the first time.
  if (characterListView) characterListView->SetTutorialCharacter(-1);
  tutorialCharacterId = -1;
  tutorialDragDropWidget->Self().SetActive(false);
  textPanel->Self().SetActive(false);
  Self().SetActive(false);
}

void FirstSeatTutorial::PointAnew() {
  // Begin asks only while this is -1, so without the reset a new screen size or language would not
  // be pointed out anew.
  tutorialCharacterId = -1;
  tutorialDragDropWidget->Self().SetActive(false);
  // The window may still be on its way in.
  beginning.Stop();
  beginning = StartTask(Begin());
}

Engine::Task<> FirstSeatTutorial::Begin() {
  // The strip has its layout by then. The level answers as soon as it has begun.
  for (int i = 0; i < 3; ++i) co_await Engine::EndOfFrame();
  // PointAt sets the number and so ends the loop; until then the question is repeated once a
  // frame.
  while (tutorialCharacterId == -1) {
    Engine::Dispatch<RequestFirstWaitingCharacterForTutorial>(
        [this](int character, Engine::Vec2 seat) { PointAt(character, seat); });
    co_await Engine::EndOfFrame();
  }
}

void FirstSeatTutorial::PointAt(int characterId, Engine::Vec2 seat) {
  tutorialCharacterId = characterId;
  Engine::Object& hand = tutorialDragDropWidget->Self();
  hand.SetPosition(characterListView->GetCharacterPosition(characterId));
  tutorialDragDropWidget->DropTarget().SetPosition(Engine::ScreenCanvas::Get().ViewToWorld(seat));
  tutorialDragDropWidget->SetTutorialCharacterImage(characterListView->GetCharacterSprite(characterId));
  // From here on the list refuses to pick anybody else.
  characterListView->SetTutorialCharacter(characterId);
  const std::string* name = names.Find(characterId);
  textPanel->SetTerm("Tutorial/FirstSeat", {{"NAME", name ? Game::TranslatedName(*name) : ""}});
  ShowHand();
}

void FirstSeatTutorial::ShowHand() {
  tutorialDragDropWidget->Self().SetActive(true);
  textPanel->Show();
}

void FirstSeatTutorial::OnCharacterPicked(int characterId) {
  if (characterId != tutorialCharacterId) return;
  tutorialDragDropWidget->Self().SetActive(false);
  textPanel->Hide();
}

void FirstSeatTutorial::OnCharacterPlaced(Game::InputReleaseStatus status, int characterId) {
  if (characterId != tutorialCharacterId) return;
  // The hand returns to the places set by PointAt; nothing is asked again.
  if (status != Game::InputReleaseStatus::Correct) return ShowHand();
  // Cleared away before the event, so a listener may start the tutorial again without having it
  // stopped behind its back.
  StopTutorialAndHide();
  Learned();
}

}  // namespace UI
