#pragma once

#include <functional>

namespace Engine {

/// A thread beside the game that does one thing after the other. The work touches files and what it brought along,
/// nothing of the game. One line lives as long as the program.
class WorkLine {
 public:
  WorkLine();
  WorkLine(const WorkLine&) = delete;

  void Add(std::function<void()> work);
  /// Returns when all that was added is done.
  void Finish();

  /// For small writes to files. They are done when the frame ends, usually long before: what was handed over can
  /// only be lost in a frame that is killed in its middle.
  static WorkLine& Writes();
  /// For what may take long; no frame waits for it.
  static WorkLine& Slow();

 private:
  struct State;
  static void BeginAnewInChild();
  State* state;
};

}  // namespace Engine
