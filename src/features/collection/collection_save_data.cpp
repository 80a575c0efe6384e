/*
 * Keeps the lists of earned and waiting rewards, both sorted by what unlocked them. These methods
 * change or read the static data only; writing it to disk is left to the caller.
 */
#include "features/collection/collection_save_data.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

RECORD(CollectionElementItemSaveData)
SAVED_CLASS(CollectionSaveData)

namespace {

bool Has(const std::vector<CollectionElementItemSaveData>& earned, const CollectionElementRewardConfig& reward) {
  return std::any_of(earned.begin(), earned.end(),
                     [&](const auto& item) { return item.rewardConfig.IsSameReward(reward); });
}

}  // namespace

// Duplicates are sought within one type. The same reward under two types is kept twice and counts
// as 2 in GetTotalEarnedRewardCount.
bool CollectionSaveData::TryAddEarnedReward(UnlockType type, const CollectionElementRewardConfig& reward) {
  auto& earned = EarnedCollectionElementItemDict[type];
  if (Has(earned, reward)) return false;
  earned.push_back({reward, false});
  return true;
}

void CollectionSaveData::RemoveEarnedReward(UnlockType type, const CollectionElementRewardConfig& reward) {
  std::erase_if(EarnedCollectionElementItemDict[type],
                [&](const auto& item) { return item.rewardConfig.IsSameReward(reward); });
  auto& waiting = WaitingToNotifyEarnedRewardDict[type];
  std::erase_if(waiting, [&](const auto& each) { return each.IsSameReward(reward); });
  // An empty list left behind would keep the map from being empty, which is what the reward
  // popup's enforcer asks before it comes forward.
  if (waiting.empty()) WaitingToNotifyEarnedRewardDict.Erase(type);
}

bool CollectionSaveData::IsRewardUnlocked(const CollectionElementRewardConfig& reward) {
  const auto& all = EarnedCollectionElementItemDict;
  return std::any_of(all.begin(), all.end(), [&](const auto& entry) { return Has(entry.second, reward); });
}

int CollectionSaveData::GetTotalEarnedRewardCount() {
  std::size_t count = 0;
  for (const auto& [type, earned] : EarnedCollectionElementItemDict) count += earned.size();
  return static_cast<int>(count);
}

}  // namespace Game
