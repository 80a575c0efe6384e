#pragma once

#include <boost/describe/class.hpp>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

/// A few words that slide in from above the screen, between its buttons, so that nobody's face is hidden. Touches
/// go through them.
class TutorialTextPanel : public Engine::Component {
 public:
  void SetTerm(std::string_view term, std::vector<std::pair<std::string, std::string>> parameters = {});
  void Show();
  void Hide();

 protected:
  void OnEnable() override { SlideIn(); }
  void OnDisable() override { textFieldAnimTween.Kill(); }

 private:
  void SlideIn();

  Engine::Ref<Engine::Text> text;
  /// Below the upper edge of the screen.
  float textFieldAnimTo = -150, textFieldAnimDuration = 0.5f;

  Engine::Tween textFieldAnimTween;
  BOOST_DESCRIBE_CLASS(TutorialTextPanel, (), (), (), (text, textFieldAnimTo, textFieldAnimDuration))
};

}  // namespace UI
