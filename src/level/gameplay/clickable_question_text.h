#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/canvas/pointer.h"
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

/// The words of a clue, beside their `Text`. A tapped name is told by its link, the number of the character.
class ClickableQuestionText : public Engine::Component {
 public:
  Engine::Event<std::string> OnLinkClicked;

  Engine::Text& QuestionText() const { return *questionText; }
  /// As high as the words need, in the width that they have.
  float GetPreferredHeight() const;
  void SetRectAsPreferred();
  /// Lines are lower than a fingertip: a tap anywhere on the clue means the name that lies nearest.
  void ClickNearestName(const Engine::PointerEvent& event);
  /// The letters of these names pulse until they are stopped.
  void Animate(std::vector<std::string> links);
  void StopAnimate();
  /// The middle of the name that lies nearest to the middle of the text, in the world.
  Engine::Vec2 GetNearestLinkWorldPos() const;

 protected:
  void OnAttach() override;

 private:
  void SetLetters(float grown);

  Engine::Ref<Engine::Text> questionText;
  std::vector<std::string> animatedLinks;
  Engine::Tween pulse;
  Engine::DelayedCall start;
  float grown = 0;
  BOOST_DESCRIBE_CLASS(ClickableQuestionText, (), (), (), ())
};

}  // namespace UI
