#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "level/gameplay/level_layout.h"

namespace UI {

class BoosterPanel;
class CharacterListView;
class QuestionListView;

/// Holds the clues, and below them its deck: the waiting characters and the boosters. It shares the screen between
/// itself and the board as `LevelLayout` says, and tells the board's camera.
class LowerPanel : public Engine::Component {
 public:
  /// For the clues and characters that are listed now.
  void Fit();
  const LevelLayout& Layout() const { return layout; }

 protected:
  void OnCreate() override;
  void OnEnable() override { Fit(); }

 private:
  void Place();
  void PlaceDeck();

  Engine::Ref<QuestionListView> questions;
  Engine::Ref<CharacterListView> characters;
  Engine::Ref<BoosterPanel> boosters;
  Engine::Ref<Engine::Object> back, deck, aboveDeck;
  /// What the helpers take, beside the people or below them.
  Engine::Vec2 boostersRoom{484, 202};
  /// How far its card reaches beyond the window's edges while it hangs there.
  Engine::Vec2 backBeyond, backPlace;
  LevelLayout layout;
  BOOST_DESCRIBE_CLASS(LowerPanel, (), (), (),
                       (questions, characters, boosters, back, deck, aboveDeck, boostersRoom))
};

/// Covers the room that the board has for itself, for what lies over it.
class BoardRoom : public Engine::Component {
 protected:
  void OnEnable() override;

 private:
  void Fit();
  BOOST_DESCRIBE_CLASS(BoardRoom, (), (), (), ())
};

}  // namespace UI
