/*
 * Turns signals about earned and spent things into changes of the items, then answers with a
 * signal or a completion. Grants go through `Give`, which asks the reward givers first and falls
 * back to the consumable items. Spends and progress go straight to their item, and are confirmed
 * only when they took effect.
 */
#include "app/wallet.h"

#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace Game {

using Engine::Dispatch;

COMPONENT(Wallet)

void Wallet::OnCreate() {
  Listen<ConsumableEarned>(&Wallet::OnEarned);
  Listen<NonConsumableEarned>(&Wallet::OnEarned);
  Listen<ConsumableConsumed>(&Wallet::OnConsumed);
  Listen<ProgressEarned>(&Wallet::OnProgress);
}

bool Wallet::Give(const RewardData& reward, const DiffInfo& why) {
  // The first giver that returns a value settles it, even when that value is false; an empty one
  // passes the reward on.
  for (auto* giver : AppManager::GetManagers<IRewardGiver>())
    if (const auto given = giver->TryGive(reward, why)) return *given;
  if (!reward.IsConsumable()) {
    AppLog::Error(Engine::Format("Non consumable item type is not supported : {0}", reward.itemType.value_or(-1)),
                  "OnNonConsumableEarned");
    return false;
  }
  const ConsumableItemType type = reward.ConsumableType();
  // For an infinite reward the amount is minutes, not pieces.
  if (reward.IsInfinite()) {
    auto* item = GetInfiniteConsumableItem(type);
    return item && item->AddInfiniteMinutes(reward.amount, why);
  }
  auto* item = GetConsumableItem(type);
  // The multiplier is only ever given for a time.
  return item && type != ConsumableItemType::MultiplierBooster && item->Add(reward.amount, why) > 0;
}

void Wallet::OnEarned(const RewardSignalMeta& reward, const DiffInfo& why, const Engine::Completion<bool>& given) {
  given(Give(reward.rewardData, why));
}

void Wallet::OnConsumed(const RewardSignalMeta& reward, const DiffInfo& why) {
  auto* item = reward.rewardData.IsConsumable() ? GetConsumableItem(reward.rewardData.ConsumableType()) : nullptr;
  // The confirmation is sent only after `Use` succeeds, so a refused spend stays silent.
  if (item && item->Use(reward.rewardData.amount, why)) Dispatch<ConsumableConsumedGiven>(reward, why);
}

void Wallet::OnProgress(const ProgressSignalMeta& progress, const DiffInfo& why) {
  // What has no item is counted by its feature.
  auto* item = GetProgressItem(progress.progressItemType);
  if (!item || item->Add(progress.amount, why) > 0) Dispatch<ProgressEarnedGiven>(progress, why);
}

}  // namespace Game
