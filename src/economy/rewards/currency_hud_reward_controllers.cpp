/*
 * Keeps the counters of coins, skip items and lives in step with the saved amounts while rewards
 * still wait for their turn to be shown. A grant is filed as an entry and queued with a callback;
 * a spend goes to the counter straight away. Until the callback runs, the entry's amount is held
 * back from what the counter shows. The subclasses choose the item and its priority, and the one
 * for lives mostly asks its counter to refresh itself instead.
 */
#include "economy/rewards/currency_hud_reward_controllers.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/hud/collectible_hud_item.h"
#include "economy/hud/menu_collectible_hud.h"
#include "economy/rewards/reward_priorities.h"
#include "economy/rewards/uncollected_rewards.h"
#include "engine/canvas/canvas.h"
#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(GoldCurrencyHudRewardController)
COMPONENT(SkipItCurrencyHudRewardController)
COMPONENT(HealthCurrencyHudRewardController)

using Engine::Dispatch;
using Game::DiffReason;
using Game::MenuRewardData;

void CurrencyHudRewardControllerBase::OnCreate() {
  Listen<Common::ConsumableEarnedGiven>([this](const Game::RewardSignalMeta& meta, const Game::DiffInfo& why) {
    // Each controller hears of all grants and spends, and picks out those of its own item.
    if (meta.rewardData.Is(ItemType())) OnConsumableEarnedGiven(meta, why);
  });
  Listen<Common::ConsumableConsumedGiven>([this](const Game::RewardSignalMeta& meta) {
    if (meta.rewardData.Is(ItemType())) OnConsumableConsumedUI();
  });
  // Flying icons end the turn here, once the counter reports that it is done; the instant way
  // calls AnimationCompleted() itself.
  Listen(currencyHudWidget->OnAnimComplete, [this] { AnimationCompleted(); });
}

// Amounts

std::int64_t CurrencyHudRewardControllerBase::AmountToShow() {
  // With 500 saved, 100 uncollected and a filed reward of 50 not yet shown, the counter gets 350.
  std::int64_t amount = Game::GetConsumableItem(ItemType())->Amount() - UncollectedRewards::AmountOf(ItemType());
  // Entries whose callback is gone are removed first, so that lock() below finds an entry each
  // time.
  std::erase_if(filed, [](const auto& one) { return one.expired(); });
  for (const auto& one : filed)
    if (const auto waiting = one.lock(); !waiting->shown) amount -= waiting->amount;
  return amount;
}

void CurrencyHudRewardControllerBase::SetText(std::int64_t coming) {
  const std::int64_t amount = AmountToShow() - coming;
  if (Hud().FinalAmount() != amount) Hud().SetFinalAmount(amount);
}

// Grants and spends

void CurrencyHudRewardControllerBase::OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta,
                                                              const Game::DiffInfo& why) {
  if (!meta.preventAnimation) File(meta, why);
  SetText();  // a counter that this was the first thing for has come just now, and counts it already
}

void CurrencyHudRewardControllerBase::OnConsumableConsumedUI() {
  // The step is worked out from the amounts, not from the signal: a counter at 100 with 70 left to
  // show moves by -30.
  Hud().AddWithTextAnim(AmountToShow() - Hud().FinalAmount());
}

void CurrencyHudRewardControllerBase::File(const Game::RewardSignalMeta& meta, const Game::DiffInfo& why) {
  MenuRewardData data;
  data.menuOperationType = Game::ToMenuOperationType(ItemType());
  data.position = meta.position;
  data.rewardData = meta.rewardData;
  // Only the queued callback goes on owning the entry, as the list holds it weakly. If the
  // callback is dropped unrun, the entry expires and its amount is no longer held back.
  const auto entry = std::make_shared<Filed>(Filed{meta.rewardData.amount});
  filed.push_back(entry);
  Dispatch<EnqueueReward>(Engine::Ref<MenuRewardsControllerBase>(*this), why, [this, entry, data] {
    // Set before Show(), because the amount worked out from there on has to include this reward.
    entry->shown = true;
    Show(data);
  });
}

void CurrencyHudRewardControllerBase::Animate(const Game::MenuData& data) {
  const auto& reward = dynamic_cast<const MenuRewardData&>(data);
  const auto* canvas = Engine::Canvas::Of(Self());
  // Without a positive amount or a running canvas nothing flies, but the amount is still set and
  // the turn still ends.
  if (reward.rewardData.amount > 0 && canvas && canvas->IsRunning())
    AddCurrencyWithAnimation(reward.rewardData.amount, reward.position);
  else
    InstantAnimate(data);
}

void CurrencyHudRewardControllerBase::InstantAnimate(const Game::MenuData&) {
  SetText();
  AnimationCompleted();
}

void CurrencyHudRewardControllerBase::AddCurrencyWithAnimation(std::int64_t amount, Engine::Vec2 position,
                                                               int mostItems) {
  static const CollectibleHudItemData usual;
  // The reward is marked as shown by now and so is counted again; it is taken off here for the
  // icons to bring. With 150 to show and 50 coming, the counter is first set to 100.
  SetText(amount);
  // No more icons than units: with the usual limit of 8, an amount of 3 sends 3 icons and 500
  // sends 8.
  const int items = static_cast<int>(std::min<std::int64_t>(mostItems, amount));
  const int id = Engine::Random::Shared().Range(0, std::numeric_limits<int>::max());
  Hud().AddWithItemAnim(std::to_string(id), amount, position, {{items, itemData ? itemData : &usual}});
}

// Coins

std::optional<int> GoldCurrencyHudRewardController::Priority(const RewardPriorities& priorities,
                                                             DiffReason from) const {
  return from == DiffReason::level_end           ? priorities.LevelEndGold
         : from == DiffReason::progressive_event ? priorities.ProgressiveEventGold
                                                 : priorities.OtherSourceGold;
}

// Ziri-zas

std::optional<int> SkipItCurrencyHudRewardController::Priority(const RewardPriorities& priorities,
                                                               DiffReason from) const {
  // Unlike coins and lives, this item has no priority for these two sources.
  if (from == DiffReason::level_end || from == DiffReason::progressive_event) return {};
  return priorities.OtherSourceSkipIt;
}

// Lives

std::optional<int> HealthCurrencyHudRewardController::Priority(const RewardPriorities& priorities,
                                                               DiffReason from) const {
  return from == DiffReason::level_end           ? priorities.LevelEndHealth
         : from == DiffReason::progressive_event ? priorities.ProgressiveEventHealth
                                                 : priorities.OtherSourceHealth;
}

void HealthCurrencyHudRewardController::OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta,
                                                                const Game::DiffInfo& why) {
  // Without an animation, or with lives switched off, nothing is queued and the counter is
  // refreshed at once.
  if (meta.preventAnimation || !Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled)
    UpdateHud();
  else
    File(meta, why);
}

void HealthCurrencyHudRewardController::Animate(const Game::MenuData& data) {
  const auto& reward = dynamic_cast<const MenuRewardData&>(data);
  // Ordinary lives wait for their turn in the queue too, but then only refresh the counter.
  if (reward.rewardData.IsInfinite() && reward.rewardData.amount > 0)
    AddCurrencyWithAnimation(reward.rewardData.amount, reward.position, 1);
  else
    InstantAnimate(data);
}

void HealthCurrencyHudRewardController::InstantAnimate(const Game::MenuData&) {
  UpdateHud();
  AnimationCompleted();
}

// The counter set for this controller must be a MenuHealthCollectibleHud: a cast to a reference
// throws for another type.
void HealthCurrencyHudRewardController::UpdateHud() { dynamic_cast<MenuHealthCollectibleHud&>(Hud()).UpdateHud(); }

}  // namespace UI
