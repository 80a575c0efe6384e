#pragma once

#include <functional>
#include <string_view>

namespace Engine {

/// What the shell must know of the game that it runs.
struct GameEntry {
  std::string_view title;
  /// Builds the first scene; the frames follow.
  std::function<void()> start;
};

/// The program: reads its options and plays, tests or measures. Gives the exit status.
int RunShell(int argc, char** argv, const GameEntry& game);

/// `--bench`: one line a measure.
int RunBench();

}  // namespace Engine
