/*
 * Declares the signals that connect the ride's popups, tower and menu button with the event's
 * logic, so that senders and listeners needn't know each other.
 */
#pragma once

#include "engine/core/signal.h"

namespace Game {

enum class BalloonRiseEventState;

struct BalloonRiseEventStateChanged : Engine::Signal<BalloonRiseEventState, BalloonRiseEventState> {};
struct BalloonRiseEventDataUpdated : Engine::Signal<> {};
struct BalloonRiseEventStageCompleted : Engine::Signal<> {};
struct BalloonRiseEventFinishSuccess : Engine::Signal<> {};
// Carries the index of the reward, counted from zero: stage 1 sends 0.
struct BalloonRiseEventRewardClaimed : Engine::Signal<int> {};
struct BalloonRiseEventClaimAllClicked : Engine::Signal<> {};
struct BalloonRiseEventAllAvailableRewardsAreClaimed : Engine::Signal<> {};
struct RequestJoinBalloonRise : Engine::Signal<> {};

}  // namespace Game
