/*
 * Signals that link the chain's cards, popup and menu button with the code that grants steps,
 * sells them and tracks the event.
 */
#pragma once

#include <string>

#include "engine/core/signal.h"
#include "engine/core/task.h"
#include "features/chain_rewards/chain_rewards_data.h"

namespace Game {

struct IAPProductMeta;

struct ChainRewardIAPUpdated : Engine::Signal<std::string, IAPProductMeta> {};
struct ChainRewardsEventStepDataCollected : Engine::Signal<ChainRewardsEventStepData> {};
struct ChainRewardsEventStateChanged : Engine::Signal<> {};
struct RequestChainRewardsEventIAPBuyOperation : Engine::Signal<RequestChainRewardsEventIAPBuyOperation> {
  std::string screen, placement;
  ChainRewardsEventStepData step;
  // The card counts the step as taken only on true.
  Engine::Completion<bool> onResult;
};
struct ChainRewardsShown : Engine::Signal<> {};

}  // namespace Game
