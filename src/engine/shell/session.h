#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/date_time.h"

namespace Engine {

class World;

/// How one run of the game is set up.
struct SessionOptions {
  std::string dataFolder;  // empty: the player's own
  bool headless = false;
  int width = 540, height = 1170;
  /// Who draws: see `Window::Open`.
  std::optional<bool> onCard;
  /// The debug panel can be opened; nothing else lets anybody in.
  bool debug = false;
  /// Remote values that this run starts with, over all others.
  std::vector<std::pair<std::string, std::string>> remote;
  /// When set, the device's clock starts here and runs with the game; else it is the real one.
  DateTime utc = DateTime::Unset;
  std::string zone;
};

/// Frames in real time, as a window shows them.
class RealTime {
 public:
  /// Waits until the next frame is due, and runs it. False when the player has closed the window.
  bool RunFrame();

 private:
  std::chrono::steady_clock::time_point lastFrame = std::chrono::steady_clock::now();
};

/// The engine from its start to its end: the world, the window or none, and the frames between.
class Session {
 public:
  explicit Session(const SessionOptions& options, std::string_view title = {});
  ~Session();

  /// False when there is no display to play on.
  bool IsReady() const { return ready; }
  /// What closing the window does: the focus is lost, the game is paused, and quits.
  void Close();

  /// How the current run was set up.
  static const SessionOptions& Options();

 private:
  std::unique_ptr<World> world;
  bool ready = true;
};

}  // namespace Engine
