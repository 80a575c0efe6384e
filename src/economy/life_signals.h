#pragma once

#include "engine/core/signal.h"

namespace Game {

/// The premium seat pass, which raises the number of lives.
struct PremiumStatusChanged : Engine::Signal<bool> {};

}  // namespace Game
