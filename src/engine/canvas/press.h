#pragma once

#include <vector>

#include "engine/canvas/pointer.h"

namespace Engine {

/// What one finger does, from its touch until it is lifted, and between touches for a mouse.
class Press {
 public:
  explicit Press(int finger) { event.finger = finger; }

  void Down(Vec2 position);
  void Move(Vec2 position, float dragThreshold);
  void Up(Vec2 position);
  void Cancel();
  /// The finger is no longer anywhere.
  void Leave();
  void Wheel(Vec2 notches);
  /// For who hears of a possible drag: the touch has stopped something that moved, and means nothing that lies
  /// there.
  static void OnlyStops(const PointerEvent& event) { stopping = &event; }
  /// Lets go of whatever was switched off meanwhile.
  void CheckTargets();

  bool IsDown() const { return down; }
  const PointerEvent& Event() const { return event; }

 private:
  using Targets = std::vector<Ref<Component>>;

  void Follow(Vec2 position);
  void Enter(const Hit& hit);
  bool IsEcho() const;
  void BeginDrag();
  void EndPress(bool cancelled);
  void EndDrag(bool cancelled);

  static inline const PointerEvent* stopping = nullptr;
  PointerEvent event;
  /// Where the last drag event was.
  Vec2 movedFrom;
  bool down = false, dragging = false;
  Ref<Object> clicked;
  /// The last tap that was no echo; the time is also that of its last echo.
  struct {
    Ref<Object> on;
    Vec2 at;
    double time = -1;
  } tap;
  Targets pressed, dragged;
  std::vector<Ref<Object>> entered;
};

}  // namespace Engine
