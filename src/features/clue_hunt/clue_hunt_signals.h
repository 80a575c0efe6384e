#pragma once

#include "engine/core/signal.h"

// What the hunt and its screen tell each other.

namespace Game {

/// The player wants to know the answer to this clue.
struct ClueHuntClueUnlockRequested : Engine::Signal<int> {};
/// It costs more tickets than there are.
struct ClueHuntNotEnoughTicket : Engine::Signal<int> {};
/// Somebody is searched for; true when somebody else was found just before.
struct ClueHuntLevelPrepared : Engine::Signal<bool> {};
/// A clue was opened.
struct ClueHuntEventDataUpdated : Engine::Signal<> {};
/// Only one is left. The prize is given already, and the next search saved.
struct ClueHuntStageCompleted : Engine::Signal<> {};

}  // namespace Game
