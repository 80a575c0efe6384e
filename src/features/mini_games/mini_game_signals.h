#pragma once

#include "app/game_types.h"
#include "engine/core/geometry.h"
#include "engine/core/signal.h"

// What the parts of a running mini-game tell each other. One runs at a time.

namespace Game {

using Engine::Signal;

// Between the game and its screen

/// The screen of that game stands open: its level may begin.
struct MiniGameUIProvided : Signal<MiniGameType> {};
/// The player wants to leave.
struct MiniGameExitRequested : Signal<> {};
/// The level stands still and is gone from sight: whatever belongs to it closes.
struct MiniGameLevelHalt : Signal<> {};
/// The number of tickets that the player sees, and whether it jumps.
struct MiniGameVisualTicketAmountChanged : Signal<int, bool> {};
/// The player tried something that costs a ticket and has none; whether more can still be earned.
struct MiniGameNoTickets : Signal<bool> {};
/// The list of prizes, opened and closed.
struct MiniGameRewardPopupClicked : Signal<> {};
struct MiniGameRewardInfoPopupClosed : Signal<> {};

// Touches of the game's screen, as points of the screen

struct MiniGamePointerDown : Signal<Engine::Vec2> {};
/// And whether the touch was taken away.
struct MiniGamePointerUp : Signal<Engine::Vec2, bool> {};
/// Only without a drag between, or with a very short one.
struct MiniGamePointerClick : Signal<Engine::Vec2> {};
/// Where the finger was pressed.
struct MiniGameDragBegin : Signal<Engine::Vec2> {};
/// The way since the last event.
struct MiniGamePointerDrag : Signal<Engine::Vec2> {};
/// Whether the game listens to touches now.
struct MiniGameChangeInputState : Signal<bool> {};

// Explanations

/// Things of the world are lifted above the veil, or no longer.
struct MiniGameTutorialStarted : Signal<> {};
struct MiniGameTutorialCompleted : Signal<> {};
/// A tap anywhere, where the explanation waits for one.
struct MiniGameTapForNextStep : Signal<> {};

}  // namespace Game
