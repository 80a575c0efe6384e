#pragma once

#include "engine/core/signal.h"

// What the funfair's world and its screen tell each other.

namespace Game {

using Engine::Signal;

/// A partner has come at once; by number.
struct CarnivalCatchBotPiggyAppear : Signal<int> {};
/// The machine of that partner opens.
struct CarnivalCatchMachineScreenUIRequested : Signal<int> {};
/// Back to the platform: the player wants to, or the piggy is full (true).
struct CarnivalCatchMachineScreenExitRequested : Signal<bool> {};
/// The player's own points grow by so many.
struct CarnivalCatchUpdateScores : Signal<int> {};
/// The number on the ticket button can't change during free presses.
struct CarnivalCatchOnMultiplierCantChange : Signal<> {};
/// The platform stands again, and its keys are where they belong.
struct CarnivalCatchPlatformMoveInCompleted : Signal<> {};
/// The player touches the great chest itself.
struct CarnivalCatchGreatChestTapped : Signal<> {};
/// The great chest is free.
struct CarnivalCatchChestGlassDissolved : Signal<> {};

}  // namespace Game
