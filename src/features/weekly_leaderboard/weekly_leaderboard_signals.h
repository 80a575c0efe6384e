/*
 * Signals with which the weekly leaderboard announces its unlocking, state changes, scores and
 * results. Listeners such as the panel react to them without the manager having to know them.
 */
#pragma once

#include "engine/core/signal.h"

namespace Game {

enum class WeeklyLeaderboardState;

struct WeeklyLeaderboardUnlocked : Engine::Signal<> {};
struct WeeklyLeaderboardInitialized : Engine::Signal<> {};
struct WeeklyLeaderboardStateChanged : Engine::Signal<WeeklyLeaderboardState, WeeklyLeaderboardState> {};
struct WeeklyLeaderboardTournamentAttendantScoresUpdated : Engine::Signal<> {};
struct WeeklyLeaderboardTournamentCompleted : Engine::Signal<int /* rank */> {};
struct WeeklyLeaderboardTournamentFinished : Engine::Signal<int /* rank */> {};

}  // namespace Game
