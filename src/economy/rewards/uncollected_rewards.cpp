/*
 * Keeps a list of the reward sets still to be collected and sums them by type on request.
 */
#include "economy/rewards/uncollected_rewards.h"

#include <vector>

namespace UI {

namespace {

std::vector<const UncollectedRewards*>& All() {
  static std::vector<const UncollectedRewards*> all;
  return all;
}

}  // namespace

UncollectedRewards::UncollectedRewards(const Game::RewardSignalMetas& rewards) : rewards(rewards) {
  // The list holds bare addresses, so each object must leave it before it dies; the destructor
  // sees to that.
  All().push_back(this);
}

// Can be called again without effect, as happens when the destructor follows an earlier call.
void UncollectedRewards::Collect() { std::erase(All(), this); }

// Single items and minutes are summed apart, as both use the same amount field.
std::int64_t UncollectedRewards::Sum(Game::ConsumableItemType type, bool isInfinite) {
  std::int64_t amount = 0;
  for (const UncollectedRewards* one : All())
    for (const Game::RewardSignalMeta& meta : one->rewards)
      if (meta.rewardData.Is(type) && meta.rewardData.IsInfinite() == isInfinite) amount += meta.rewardData.amount;
  return amount;
}

std::int64_t UncollectedRewards::AmountOf(Game::ConsumableItemType type) { return Sum(type, false); }
std::int64_t UncollectedRewards::MinutesOf(Game::ConsumableItemType type) { return Sum(type, true); }

}  // namespace UI
