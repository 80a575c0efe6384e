#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/object.h"

namespace Engine {
class Hole;
}

namespace UI {

class CharacterListView;
class QuestionListView;
class TutorialTapWidget;

/// Teaches that the names in clues can be tapped: all is dark but the first clue and the waiting characters.
class HighlightCharacterNameTutorial : public Engine::Component {
 public:
  void StartTutorial(const QuestionListView& questions, const CharacterListView& characters);
  void StopTutorialAndHide();
  bool IsTutorialActive() const { return Self().IsActive(); }

 private:
  void PointAnew();
  Engine::Task<> PlaceHand();

  Engine::Ref<TutorialTapWidget> tutorialTapWidget;
  Engine::Ref<Engine::Hole> questionHole, charactersHole;
  Engine::Ref<const QuestionListView> questions;
  Engine::Ref<const CharacterListView> characters;
  Engine::Routine placing;
  BOOST_DESCRIBE_CLASS(HighlightCharacterNameTutorial, (), (), (),
                       (tutorialTapWidget, questionHole, charactersHole))
};

}  // namespace UI
