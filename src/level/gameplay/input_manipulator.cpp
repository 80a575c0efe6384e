/*
 * Reads touch 0 and tells from its distance and direction whether it lifts somebody out of the
 * list or scrolls it.
 */
#include "level/gameplay/input_manipulator.h"

#include <cmath>

#include "engine/canvas/pointer.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"

namespace UI {

bool InputManipulator::IsFingerDown() {
  const Engine::Touch* finger = Engine::Input::FindTouch(0);
  return finger && finger->IsDown();
}

InputState InputManipulator::CheckForSelectionFromList(bool isScrollViewEnabled) {
  const Engine::Touch* finger = Engine::Input::FindTouch(0);
  if (!finger || !Engine::Pointer::IsOverCanvas(0)) return InputState::None;
  // In a window 540 wide, 10 pixels count as 20: too short while the list scrolls, enough when it
  // can't.
  const Engine::Vec2 drag = (finger->position - finger->start) * (1080 / Engine::Window::Size().x);
  if (drag.Length() <= (isScrollViewEnabled ? DragThreshold : DragThresholdWithoutScroll)) return InputState::None;
  // With x given first, straight up is 0 degrees: (30, 30) is 45 and lifts, (60, 20) is about 72
  // and scrolls.
  const float angle = std::abs(std::atan2(drag.x, drag.y)) * 57.29578f;
  return !isScrollViewEnabled || angle < DragThresholdAngle ? InputState::DragUp : InputState::Scroll;
}

}  // namespace UI
