#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace Engine {

/// The game's window; or none, and then everything runs as if there were one, only unseen.
class Window {
 public:
  static constexpr int DefaultWidth = 540, DefaultHeight = 1170;

  /// False when there is no display; the log then says what to do. Without this call there is no window.
  /// `onCard` says who draws, the graphics card or the game by itself; else the card does where there is a good
  /// one.
  static bool Open(std::string_view title, int width = DefaultWidth, int height = DefaultHeight,
                   std::optional<bool> onCard = {});
  static void Close();
  static bool IsOpen();

  /// In pixels.
  static Vec2 Size();
  /// Without a window: what the game takes for its size.
  static void SetSize(int width, int height);

  /// Hands what happened since the last call to `Input` and the signals. Part of every frame.
  static void ReadEvents();

  /// No frame needs to follow the last one sooner, in seconds.
  static double ShortestFrame();
  /// Nothing but decoration has moved for some frames: there is no hurry with the next one.
  static bool IsCalm();
  /// Something happened that `ReadEvents` will tell.
  static bool HasEvents();

  /// The player closed the window, or the game asked to end. The signals of the end have been sent.
  static bool IsQuitting();
  /// Ends the game as the window's cross does: focus lost, paused, quit.
  static void Quit();
  /// What the system does to the game: pre-focus, focus, and in the background also pause.
  static void ChangeFocus(bool focused);
  static void ChangePause(bool paused);
  static bool HasFocus();
  static bool IsPaused();

  /// What a player sees now, as a PNG; with or without a window. `width` 0 is the window's own.
  static bool Screenshot(const std::string& file, int width = 0);
  static void SetClipboard(std::string_view text);
};

}  // namespace Engine
