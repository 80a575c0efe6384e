/*
 * Signals by which the popup and the floating button of the daily chain learn of claims and
 * refreshes.
 */
#pragma once

#include "engine/core/signal.h"

namespace Game {

struct DailyChainRewardRefreshed : Engine::Signal<> {};
struct DailyChainFreeRewardRefreshed : Engine::Signal<> {};
struct DailyChainFreeRewardClaimed : Engine::Signal<> {};
struct DailyChainRewardClaimed : Engine::Signal<int> {};
struct ShowUpDailyChainRewardPopup : Engine::Signal<> {};

}  // namespace Game
