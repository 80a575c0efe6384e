#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/pointer.h"

namespace Engine {
class Button;
class Hole;
class Image;
}  // namespace Engine

namespace UI {

/// A hole in the dark of an explanation: what lies below shines through, and presses on it are told.
class UnmaskButton : public Engine::Component, public Engine::IPointerDown, public Engine::IPointerUp {
 public:
  Engine::Button& Button() const;
  Engine::Hole& Unmask() const;
  Engine::Image& UnmaskImage() const;

  Engine::Event<> OnButtonDown, OnButtonUp;
  void OnPointerDown(const Engine::PointerEvent&) override { OnButtonDown(); }
  void OnPointerUp(const Engine::PointerEvent&) override { OnButtonUp(); }

  /// Lies over that object, in its shape and so many times as large.
  void Cover(const Engine::Object& target, float scale, Engine::Vec2 padding);
  BOOST_DESCRIBE_CLASS(UnmaskButton, (), (), (), ())
};

}  // namespace UI
