#pragma once

#include <functional>

namespace Engine {

/// Does `work(0)` to `work(count - 1)` on several cores and returns when all are done. The work must not touch
/// anything of the game: only pixels, only those that are its own. An exception ends the program.
void DoInParallel(int count, const std::function<void(int)>& work);

/// Does the work some time later, on another core. What is left of it at the end of the game isn't begun.
void DoLater(std::function<void()> work);

}  // namespace Engine
