#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/canvas/pointer.h"
#include "engine/data/ordered_map.h"

namespace UI {

class TutorialTextPanel;

/// Levels whose clues bring a word for the first time, and the term that says what it means.
struct LevelLessons {
  Engine::OrderedMap<std::string, std::string> lessons;
  BOOST_DESCRIBE_CLASS(LevelLessons, (), (lessons), (), ())
};

/// Says what a new word of the clues means, until the player lifts somebody, or taps it because it hides a face.
class LevelLesson : public Engine::Component, public Engine::IPointerClick {
 public:
  void Show(const std::string& levelId);
  void Hide();
  void OnPointerClick(const Engine::PointerEvent&) override { Hide(); }

 private:
  void MakeRoom();
  void SayAgain();

  const LevelLessons* levelLessons = nullptr;
  Engine::Ref<TutorialTextPanel> textPanel;
  BOOST_DESCRIBE_CLASS(LevelLesson, (), (), (), (levelLessons, textPanel))
};

}  // namespace UI
