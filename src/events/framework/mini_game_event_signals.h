#pragma once

#include <string>

#include "app/game_types.h"
#include "engine/core/signal.h"

// What the events with tickets announce. What a running game says stands in its own header.

namespace Game {

struct MiniGameGameplayRequested : Engine::Signal<std::string /* name of the event */> {};
struct MiniGameStateDecided : Engine::Signal<MiniGameType> {};
struct MiniGameEventStageCompleted : Engine::Signal<> {};
/// The tickets of a game came or went: how many there are now.
struct MiniGameTicketCountUpdated : Engine::Signal<MiniGameType, int> {};
/// The player has left the game for the menu; the cycle may go on.
struct MiniGameEventHaltToMenu : Engine::Signal<MiniGameType> {};

}  // namespace Game
