/*
 * Gives canvas tests a world, the screen's canvas and a hand that works through Input. Boxes are
 * placed in canvas units, PixelsOf turns a point on them into window pixels, and each movement of
 * the hand then runs one frame.
 */
#pragma once

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/pointer.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"

namespace Engine {

/// A world with a screen of 1080 x 2340 units, half as many pixels, and a hand.
struct Screen {
  // The members already exist when this body runs, so the canvas takes on the window's size
  // afterwards. Input is shared between tests and must start empty.
  Screen() {
    Window::SetSize(540, 1170);
    Input::Reset();
  }

  /// A coloured box; `at` counts from the parent's middle.
  static Object& Box(std::string_view name, Object& parent, Vec2 at, Vec2 size) {
    Object& box = Object::Make(name, &parent);
    box.SetSize(size);
    box.SetAnchoredPosition(at);
    box.Add<Image>();
    return box;
  }
  // The offset is added before turn and scale, and counts from the middle wherever the pivot lies.
  // The object must be on a canvas.
  static Vec2 PixelsOf(const Object& object, Vec2 offset = {}) {
    const Canvas* of = Canvas::Of(object);
    return of->TouchCamera()->WorldToScreen(object.ToWorld().Apply(object.LocalRect().Center() + offset));
  }
  static std::string HitOn(const Object& object, Vec2 offset = {}) {
    const Hit hit = Pointer::HitAt(PixelsOf(object, offset));
    return hit ? hit.object->Name() : "";
  }

  void Frame(int count = 1) {
    for (int i = 0; i < count; ++i) world.RunFrame(1 / 60.f);
  }
  void Press(Vec2 pixels, int finger = 0) {
    Input::Press(finger, pixels);
    Frame();
  }
  void Move(Vec2 pixels, int finger = 0) {
    Input::Move(finger, pixels);
    Frame();
  }
  void Release(int finger = 0) {
    Input::Release(finger);
    Frame();
  }
  void Tap(const Object& object) {
    Press(PixelsOf(object));
    Release();
  }

  World world;
  Object& canvas = ScreenCanvas::Get().Self();
};

}  // namespace Engine
