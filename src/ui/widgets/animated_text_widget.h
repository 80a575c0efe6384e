#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"

namespace Engine {
class Text;
}

namespace UI {

/// Types the text beside it, character by character. The game itself doesn't use it.
class AnimatedTextWidget : public Engine::Component {
 public:
  /// After every round, also when the next one follows.
  Engine::Event<> OnAnimationFinished;

  void StartAnimation();

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnLateUpdate() override;
  void Show(int characters);

  float timePerCharacter = 0.1f, startDelay = 0, endDelay = 0;
  bool loop = true, startOnEnable = true;

  Engine::Ref<Engine::Text> textMesh;
  std::string fullText;
  int shown = 0;
  double animationStartTime = -1;
  BOOST_DESCRIBE_CLASS(AnimatedTextWidget, (), (), (),
                       (timePerCharacter, startDelay, endDelay, loop, startOnEnable))
};

}  // namespace UI
