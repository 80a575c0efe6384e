/*
 * Declares the signals by which the race reports its changes and asks for its popups, so that
 * senders and listeners needn't know each other. The template arguments are what a signal carries.
 */
#pragma once

#include <string>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"

namespace Game {

// Declared ahead so that this header needn't include the race's data.
enum class RaceState;

struct RaceStateChanged : Engine::Signal<RaceState, RaceState> {};
struct RaceStarted : Engine::Signal<> {};
struct RaceFinished : Engine::Signal<> {};
struct RaceFinishedWithRank : Engine::Signal<int> {};
struct RaceBotScoresUpdated : Engine::Signal<> {};
struct RaceRewardClaimed : Engine::Signal<int /* rank */> {};
struct RaceAnimationStartPlaying : Engine::Signal<> {};
struct ShowUpRaceFinish : Engine::Signal<int /* rank */> {};
struct RaceRewardGiven : Engine::Signal<std::string, RewardSignalMetas, DiffInfo> {};
struct ShowRacePopup : Engine::Signal<> {};
struct ShowRaceJoinPopupImmediately : Engine::Signal<> {};
struct ShowRacePopupImmediately : Engine::Signal<> {};

}  // namespace Game
