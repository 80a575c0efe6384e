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

  /// For small writes to files. They are done before anything that is saved after them: a kill can't take what
  /// happened and leave what came of it.
  static WorkLine& Writes();

 private:
  struct State;
  static void BeginAnewInChild();
  State* state;
};

}  // namespace Engine
