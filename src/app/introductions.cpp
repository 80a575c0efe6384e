/*
 * Collects one step per introduction that marks it as seen, and runs them all when a scenario says
 * skip_introductions.
 */
#include "app/introductions.h"

#include <utility>
#include <vector>

#include "engine/shell/scenario.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

/// Filled before `main`, from any file.
std::vector<std::function<void()>>& Skips() {
  // Made on first use, because an Introduction in another file may be constructed before this
  // file's own globals.
  static std::vector<std::function<void()>> skips;
  return skips;
}

SCENARIO_WORD(
    skip_introductions, "",
    "As if the player had been told long ago of whatever introduces itself: for scenarios about others.") {
  for (const auto& skip : Skips()) skip();
}

}  // namespace

Introduction::Introduction(bool& seen)
    : Introduction([&seen] {
        // Held by reference and written much later, so the mark must outlive the list.
        seen = true;
        SDK::SaveManager::SaveField(&seen);
      }) {}

Introduction::Introduction(std::function<void()> skip) { Skips().push_back(std::move(skip)); }

}  // namespace Game
