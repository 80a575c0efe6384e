#pragma once

#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/signal.h"

// How what was earned is shown, and how chests open.

namespace Game {

struct ChestData;

struct RunRewardsFinished : Engine::Signal<> {};
/// The player has seen enough of them.
struct RewardsHurried : Engine::Signal<> {};
struct ChestToBeOpened : Engine::Signal<ChestData> {};
struct OpenChestInstant : Engine::Signal<ChestType> {};
struct ChestOpened : Engine::Signal<ChestType, std::vector<RewardData>, DiffInfo> {};

}  // namespace Game
