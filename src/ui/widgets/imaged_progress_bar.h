#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

/// A picture that is filled bit by bit: a clock, a glass, a star.
class ImagedProgressBar : public Engine::Component {
 public:
  /// From 0 to 1.
  void SetFill(float fillTarget, bool isInstant = false);

 private:
  float duration = 0.5f;
  Engine::Ease ease = Engine::DefaultEase;
  Engine::Ref<Engine::Image> image;

  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(ImagedProgressBar, (), (), (), (duration, ease, image))
};

}  // namespace UI
