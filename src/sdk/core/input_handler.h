#pragma once

#include "engine/input/input.h"

namespace SDK {

/// The first finger on the screen, or the mouse. The game itself doesn't use it, but `Engine::Input`.
class InputHandler {
 public:
  /// Pressed in this frame.
  static bool GetMouseButtonDown() { return First() && First()->phase == Engine::Touch::Phase::Began; }
  static bool GetMouseButton() { return First() && First()->IsDown(); }
  /// Lifted in this frame, or taken away.
  static bool GetMouseButtonUp() { return First() && !First()->IsDown(); }
  /// In pixels.
  static Engine::Vec3 GetMousePosition() {
    return First() ? First()->position : Engine::Input::Mouse().value_or(Engine::Vec2());
  }
  /// From where the finger came down.
  static Engine::Vec2 DragVector() { return First() ? First()->position - First()->start : Engine::Vec2(); }

 private:
  static const Engine::Touch* First() {
    const auto& touches = Engine::Input::Touches();
    return touches.empty() ? nullptr : &touches.front();
  }
};

}  // namespace SDK
