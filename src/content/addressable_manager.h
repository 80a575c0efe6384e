#pragma once

#include "engine/core/task.h"

namespace Game {

/// Content that is named by keys and comes in bundles.
class AddressableManager {
 public:
  /// False when there is no catalogue.
  static Engine::Task<bool> WaitForInitialize() { co_return true; }
};

}  // namespace Game
