#pragma once

namespace UI {

/// What a finger means that came down on the waiting characters.
enum class InputState { None = 0, DragUp = 1, Scroll = 2 };

/// Tells lifting somebody out of the list from scrolling it.
struct InputManipulator {
  /// How far the finger must move while the list can scroll, and while it can't; in units of a screen 1080 wide.
  static constexpr float DragThreshold = 30, DragThresholdWithoutScroll = 6;
  /// Degrees from straight up: flatter movements scroll.
  static constexpr float DragThresholdAngle = 65;

  static InputState CheckForSelectionFromList(bool isScrollViewEnabled);
  static bool IsFingerDown();
};

}  // namespace UI
