/*
 * Signals that tell other code how a badge race goes. The types in each template list are the
 * values that a listener gets, in that order.
 */
#pragma once

#include <string>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"

namespace Game {

// Declared here without its values, which is enough to pass it by value. A scoped enum has `int`
// underneath unless its definition says otherwise.
enum class BadgeRaceEventState;

struct BadgeRaceStatusChanged : Engine::Signal<BadgeRaceEventState, BadgeRaceEventState> {};
struct BadgeRaceTournamentInitialized : Engine::Signal<> {};
struct BadgeRaceRewardGiven : Engine::Signal<std::string, RewardSignalMetas, DiffInfo> {};
struct ShowBadgeRacePopup : Engine::Signal<> {};
struct BadgeRaceStarted : Engine::Signal<> {};
struct BadgeRaceStartedWithoutHealth : Engine::Signal<> {};
struct BadgeRaceTournamentAttendantScoresUpdated : Engine::Signal<> {};
struct BadgeRaceTournamentCompleted : Engine::Signal<int /* rank */> {};
struct BadgeRaceEnded : Engine::Signal<> {};
struct BadgeRaceFullyFinished : Engine::Signal<> {};

}  // namespace Game
