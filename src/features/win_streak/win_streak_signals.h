#pragma once

#include "engine/core/signal.h"

namespace Game {

enum class WinStreakEventState;

struct WinStreakEventStateChanged : Engine::Signal<WinStreakEventState, WinStreakEventState> {};

}  // namespace Game
