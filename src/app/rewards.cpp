/*
 * Turns rewards and payments into signals; the balances themselves are changed by whoever listens.
 * A reward goes out first as earned, and only when a listener reports success does the second
 * signal announce it. Callers that hold the announcement back can pass the list that `GiveRewards`
 * returns to `AnnounceRewards` later.
 */
#include "app/rewards.h"

#include <algorithm>
#include <stdexcept>

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/signals.h"

namespace Game {

using Engine::Dispatch;

bool GiveReward(const RewardSignalMeta& reward, const DiffInfo& why, bool announce) {
  bool given = false;
  // Listeners answer through this. It refers to a local variable, so they must call it before
  // `Dispatch` returns; without an answer the reward counts as not given.
  const auto note = [&given](bool success) { given = success; };
  switch (reward.rewardData.rewardType) {
    case RewardType::Consumable:
      Dispatch<ConsumableEarned>(reward, why, note);
      if (given && announce) Dispatch<ConsumableEarnedGiven>(reward, why);
      break;
    case RewardType::NonConsumable:
      Dispatch<NonConsumableEarned>(reward, why, note);
      if (given && announce) Dispatch<NonConsumableEarnedGiven>(reward, why);
      break;
    case RewardType::Chest:
      AppLog::Error("A chest has to be opened", "GiveReward");
      break;
  }
  return given;
}

RewardSignalMetas GiveRewards(const RewardSignalMetas& rewards, const DiffInfo& why, bool announce) {
  RewardSignalMetas given;
  for (const RewardSignalMeta& reward : rewards)
    if (GiveReward(reward, why, announce)) given.push_back(reward);
  return given;
}

RewardSignalMetas MergeRewards(const RewardSignalMetas& rewards) {
  RewardSignalMetas merged;
  for (const RewardSignalMeta& meta : rewards) {
    const RewardData& reward = meta.rewardData;
    const auto same = std::find_if(merged.begin(), merged.end(), [&](const RewardSignalMeta& other) {
      // Only consumables merge: 50 and 30 pieces of gold become 80, while gold counted in minutes
      // stays apart. The merged entry keeps the position and animation flag of the first.
      return reward.IsConsumable() && other.rewardData.IsConsumable() &&
             other.rewardData.itemType == reward.itemType && other.rewardData.countType == reward.countType;
    });
    if (same == merged.end())
      merged.push_back(meta);
    else
      same->rewardData.amount += reward.amount;
  }
  return merged;
}

void AnnounceRewards(RewardSignalMetas rewards, const DiffInfo& why, bool preventAnimation) {
  for (RewardSignalMeta& reward : rewards) {
    reward.preventAnimation = preventAnimation;
    if (reward.rewardData.rewardType == RewardType::Consumable) Dispatch<ConsumableEarnedGiven>(reward, why);
    if (reward.rewardData.rewardType == RewardType::NonConsumable) Dispatch<NonConsumableEarnedGiven>(reward, why);
  }
  // Sent once after the whole list, also when the list is empty.
  Dispatch<InstantRunRewards>();
}

bool Pay(ConsumableItemType type, int amount, const DiffInfo& why) {
  const ConsumableItem* item = GetConsumableItem(type);
  // Checked before the signal goes out, because `ConsumableConsumed` brings no answer back here.
  if (!item || !item->CanUse(amount)) return false;
  Dispatch<ConsumableConsumed>(RewardSignalMeta(ConsumableRewardData(type, amount)), why);
  return true;
}

namespace {

MenuOperationType ToMenuOperationType(const ItemDescription* item) {
  if (!item || !item->onMenu) throw std::out_of_range("this item isn't shown on the menu");
  return *item->onMenu;
}

}  // namespace

MenuOperationType ToMenuOperationType(ConsumableItemType type) { return ToMenuOperationType(DescriptionOf(type)); }
MenuOperationType ToMenuOperationType(ProgressItemType type) { return ToMenuOperationType(DescriptionOf(type)); }

}  // namespace Game
