#pragma once

#include "engine/motion/tween.h"

namespace UI {

/// A part of the menu that can come up from below the screen, together with the others.
class IMenuComponentSlideAnimatable {
 public:
  virtual Engine::Tween Slide() = 0;

 protected:
  ~IMenuComponentSlideAnimatable() = default;
  static Engine::Tween SlideUp(Engine::Object& object) {
    constexpr float StandsOut = 40;  // a mark or snow above its edge
    const Engine::Vec2 place = object.AnchoredPosition();
    return Engine::AnchorTo(object, place, 0.5f)
        .From({place.x, -object.Size().y - StandsOut, 0})
        .SetEase(Engine::Ease::OutCubic);
  }
};

}  // namespace UI
