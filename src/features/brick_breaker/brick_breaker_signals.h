#pragma once

#include <vector>

#include "app/reward_data.h"
#include "engine/core/signal.h"

// What the beach tells the screen above it.

namespace Game {

/// A stage is won, and its number has moved on.
struct BrickBreakerStageCompleted : Engine::Signal<> {};
/// The chest behind it is open, and the next one comes into sight.
struct RewardWaveAnimationCompleted : Engine::Signal<> {};
/// Everything is won; true when it was won before this start of the level.
struct BrickBreakerEventCompleted : Engine::Signal<bool> {};
/// So many balls fly in the next throw.
struct BrickBreakerThrowAmountUpdated : Engine::Signal<int> {};
/// A hand shows how to aim, or goes.
struct RequestBrickBreakerAimTutorial : Engine::Signal<bool> {};
/// A hand shows where to dig, or goes.
struct BrickBreakerChestTapAnimation : Engine::Signal<bool> {};
/// What was in the chest flies out of it.
struct BrickBreakerMidChestItemEarnAnimation : Engine::Signal<std::vector<RewardData>> {};

}  // namespace Game
