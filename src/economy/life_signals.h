#pragma once

#include "engine/core/signal.h"

namespace Game {

/// The premium seat pass, which raises the number of lives.
struct PremiumStatusChanged : Engine::Signal<bool> {};
struct PlayerHealthTimerTick
    : Engine::Signal<float /* seconds to the next life */, float /* unlimited seconds left */> {};
struct UnlimitedHealthTimedOut : Engine::Signal<> {};

}  // namespace Game
