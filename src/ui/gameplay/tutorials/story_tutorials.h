#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/object.h"

namespace Game {
class QuestionBasedLevel;
}

namespace UI {

class CharacterListView;
class FirstSeatTutorial;
class LevelLesson;

/// Decides which explanation a level of the story begins with, and ends it with the level.
class StoryTutorials : public Engine::Component {
 public:
  void Open(const Game::QuestionBasedLevel& level, CharacterListView& characters);
  void Close();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<FirstSeatTutorial> firstSeatTutorial;
  Engine::Ref<LevelLesson> levelLesson;

  std::string levelId;
  BOOST_DESCRIBE_CLASS(StoryTutorials, (), (), (), (firstSeatTutorial, levelLesson))
};

}  // namespace UI
