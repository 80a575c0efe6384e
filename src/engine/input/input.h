#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace Engine {

/// A finger on the screen, or the mouse, which is finger 0. Points are pixels from the lower left.
struct Touch {
  enum class Phase { Began, Moved, Resting, Ended, Cancelled };

  int finger = 0;
  /// A pointer covers nothing, a finger does.
  bool isMouse = false;
  Phase phase = Phase::Began;
  Vec2 position;
  /// In the frame before.
  Vec2 previous;
  Vec2 start;

  bool IsDown() const { return phase != Phase::Ended && phase != Phase::Cancelled; }
};

enum class Key { Left, Right, Up, Down, Home, End, Backspace, Delete, Enter, Escape, Tab, F12, Count };

/// What the player's hands did since the last frame. Nothing is lost between two frames: a finger that came and
/// went at once has begun in one frame and ended in the next.
class Input {
 public:
  /// Those that are down, and those that were lifted in this frame.
  static const std::vector<Touch>& Touches();
  static const Touch* FindTouch(int finger);
  /// A finger has come down in this frame.
  static bool IsTouchBeginning();
  /// Where the mouse is, pressed or not; nothing before it moved, and with fingers.
  static std::optional<Vec2> Mouse();
  /// In notches; y away from the player.
  static Vec2 Wheel();

  /// Letters typed in this frame.
  static const std::string& Text();
  /// Keys pressed in this frame, in their order; held ones come again and again.
  static const std::vector<Key>& Keys();
  static bool IsPressed(Key key);
  /// Calls up the keyboard where there is none, and sends it away.
  static void SetTyping(bool on);

  // Where it comes from: the window, or a scenario's hands. Counts from the next frame on.
  static void Press(int finger, Vec2 at, bool isMouse = false);
  static void Move(int finger, Vec2 to);
  static void Release(int finger);
  static void Cancel(int finger);
  static void MoveMouse(Vec2 to);
  static void Scroll(Vec2 notches);
  static void Type(std::string_view text);
  static void PressKey(Key key);
  /// All fingers are off the screen, and nothing waits to be heard.
  static void Reset();
};

}  // namespace Engine
