#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/game_types.h"
#include "engine/core/object.h"

namespace Game {
class QuestionBasedLevel;
}

namespace UI {

class CharacterListView;
class EraserBoosterTutorial;
class FirstSeatTutorial;
class HighlightCharacterNameTutorial;
class HintBoosterTutorial;
class LevelLesson;
class QuestionListView;
class ZoomPinchTutorial;

/// Decides which explanation a level of the story begins with, and ends it with the level.
class StoryTutorials : public Engine::Component {
 public:
  void Prepare(CharacterListView& characters, QuestionListView& questions);
  void Open(const Game::QuestionBasedLevel& level, bool isFromSave);
  void Close();
  /// A tapped name may end the tutorial about names, which then shows the character itself.
  bool TakesName(bool isPinned, const std::string& characterId);

  /// Names are to be taught in this level.
  static bool TeachesNames();

 protected:
  void OnCreate() override;

 private:
  void TryStartBoosterTutorial(Game::BoosterType type);
  bool TeachesPinch(bool isFromSave) const;
  void OnNameFound();
  void OnPinched();

  Engine::Ref<FirstSeatTutorial> firstSeatTutorial;
  Engine::Ref<LevelLesson> levelLesson;
  Engine::Ref<HighlightCharacterNameTutorial> highlightCharacterNameTutorial;
  Engine::Ref<HintBoosterTutorial> hintBoosterTutorial;
  Engine::Ref<EraserBoosterTutorial> eraseBoosterTutorial;
  Engine::Ref<ZoomPinchTutorial> zoomPinchTutorial;

  Engine::Ref<CharacterListView> characterListView;
  Engine::Ref<QuestionListView> questionListView;
  Engine::Ref<const Game::QuestionBasedLevel> level;
  Engine::Routine starting;
  BOOST_DESCRIBE_CLASS(StoryTutorials, (), (), (),
                       (firstSeatTutorial, levelLesson, highlightCharacterNameTutorial, hintBoosterTutorial,
                        eraseBoosterTutorial, zoomPinchTutorial))
};

}  // namespace UI
