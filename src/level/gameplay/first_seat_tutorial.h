/*
 * Declares a tutorial that keeps the list and its own copy of the names, so that it can point
 * again by itself when the screen or the language changes.
 */
#pragma once

#include <boost/describe/class.hpp>

#include <string>

#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/data/ordered_map.h"

namespace Game {
// A scoped enum is an int underneath unless told otherwise, so this is enough to pass it by value.
enum class InputReleaseStatus;
}

namespace UI {

class CharacterListView;
class TutorialDragDrop;
class TutorialTextPanel;

/// Shows somebody who never saw the game whom to drag where, until that character sits.
class FirstSeatTutorial : public Engine::Component {
 public:
  void StartTutorial(CharacterListView& list, const Engine::OrderedMap<int, std::string>& names);
  void StopTutorialAndHide();

  /// The character sits.
  Engine::Event<> Learned;

 private:
  void PointAnew();
  Engine::Task<> Begin();
  void PointAt(int characterId, Engine::Vec2 seat);
  void ShowHand();
  void OnCharacterPicked(int characterId);
  void OnCharacterPlaced(Game::InputReleaseStatus status, int characterId);

  Engine::Ref<TutorialDragDrop> tutorialDragDropWidget;
  Engine::Ref<TutorialTextPanel> textPanel;

  Engine::Ref<CharacterListView> characterListView;
  Engine::OrderedMap<int, std::string> names;
  // -1 while nobody is pointed at, which is also what keeps Begin asking.
  int tutorialCharacterId = -1;
  Engine::Routine beginning;
  BOOST_DESCRIBE_CLASS(FirstSeatTutorial, (), (), (), (tutorialDragDropWidget, textPanel))
};

}  // namespace UI
