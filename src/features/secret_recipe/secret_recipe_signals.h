#pragma once

#include "engine/core/signal.h"

// What the kitchen tells the screen above it, which has the chests and the tickets.

namespace Game {

/// The stage that is played now, from 0; a new one begins behind the shutter.
struct SecretRecipeStageChanged : Engine::Signal<int> {};
/// The meal of this stage is on the table: its chest is filled.
struct SecretRecipeUpdateChestView : Engine::Signal<int> {};
/// All six meals are served; true when they were before this start of the level.
struct SecretRecipeEventCompleted : Engine::Signal<bool> {};
/// The tickets are explained: they shine above the veil, or no longer.
struct SecretRecipeTicketsExplained : Engine::Signal<bool> {};

}  // namespace Game
