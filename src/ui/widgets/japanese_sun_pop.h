#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

/// Rays behind something splendid. They spring up, then turn; every second layer the other way.
class JapaneseSunPop : public Engine::Component {
 public:
  void PlayPop();

 protected:
  void OnCreate() override { Hide(); }
  void OnEnable() override;

 private:
  void OnUpdate() override;
  void Hide();

  Engine::Ref<Engine::CanvasGroup> parentCanvasGroup;
  std::vector<Engine::Ref<Engine::Object>> sunImages;
  bool playPopOnEnable = false;
  float popDuration = 0.3f;
  /// Degrees a second.
  float turnSpeed = 10;

  Engine::Tween pop;
  BOOST_DESCRIBE_CLASS(JapaneseSunPop, (), (), (),
                       (parentCanvasGroup, sunImages, playPopOnEnable, popDuration, turnSpeed))
};

}  // namespace UI
