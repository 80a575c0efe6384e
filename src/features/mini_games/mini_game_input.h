#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/button.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/touch_relay.h"

namespace Game {

/// Lies over the whole screen of a mini-game and tells the game below it of every touch. Buttons of canvases out in
/// the game's world are pressed through it, but not through a veil; the game doesn't hear of that.
class MiniGameInputNotifier : public Engine::Component,
                              public Engine::IPointerDown,
                              public Engine::IPointerUp,
                              public Engine::IPointerClick,
                              public Engine::IBeginDrag,
                              public Engine::IDrag,
                              public Engine::ITouchRelay {
 public:
  void OnPointerDown(const Engine::PointerEvent& event) override;
  void OnPointerUp(const Engine::PointerEvent& event) override;
  void OnPointerClick(const Engine::PointerEvent& event) override;
  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnDrag(const Engine::PointerEvent& event) override;

 private:
  /// Of those that are pressed.
  Engine::Ref<Engine::Button> button;
  bool isDragged = false;
  BOOST_DESCRIBE_CLASS(MiniGameInputNotifier, (), (), (), ())
};

/// A thing of the world that can be tapped: it has a `Collider` and stands on the layer of items, or on that of
/// explanations.
class IMiniGameTappable {
 public:
  virtual ~IMiniGameTappable() = default;
  virtual void OnTapped() = 0;
};

/// Brings taps to the things below the finger, while `MiniGameChangeInputState` allows it. During an explanation
/// only to those that are lifted above its veil.
class MiniGameTapController : public Engine::Component {
 public:
  bool CanAcceptInput() const { return canAcceptInput; }

 protected:
  void OnCreate() override;

 private:
  void OnTap(Engine::Vec2 screenPoint);

  bool canAcceptInput = false, isInTutorial = false;
  BOOST_DESCRIBE_CLASS(MiniGameTapController, (), (), (), ())
};

}  // namespace Game
