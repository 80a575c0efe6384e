/*
 * Fills the display of a bundle in three parts: the sign for no advertisements, the gold with its
 * amount, and a row with the other rewards. SetRewards splits the list between them. The row keeps
 * its objects from one call to the next and builds more only when there are too few.
 */
#include "economy/store/bundle_reward_area.h"

#include "app/ads/ad_manager.h"
#include "app/item_types.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"

namespace UI {

COMPONENT(BundleItemReward)
COMPONENT(BundleRewardArea)

using Game::ConsumableItemType;

void BundleItemReward::Show(const Game::RewardData& reward) {
  ShowReward(*icon, reward);
  infoText->Self().SetActive(reward.IsConsumable());
  if (reward.IsConsumable()) infoText->SetText(AmountText(reward));
  Self().SetActive(true);
}

void BundleItemRewards::Show(const std::vector<Game::RewardData>& rewards, const Engine::Template& item,
                             Engine::Object& parent) {
  std::size_t next = 0;
  for (const Game::RewardData& promised : rewards) {
    const Game::RewardData reward = Game::InUse(promised);
    // A reward with neither picture nor frame takes no place, so count can be smaller than the
    // list.
    if (!RewardSprite(reward) && !FrameBackground(reward)) continue;
    // With two objects kept and three rewards to show, two are reused and one is built; with one
    // reward, the second object is hidden at the end.
    if (next == items.size()) items.emplace_back(*item.Build<BundleItemReward>(&parent));
    items[next++]->Show(reward);
  }
  count = static_cast<int>(next);
  for (; next < items.size(); ++next) items[next]->Self().SetActive(false);
}

void BundleRewardArea::ShowGold(const std::vector<Game::RewardData>& rewards, Engine::Object& gold,
                                Engine::Text& amount) {
  gold.SetActive(false);
  for (const Game::RewardData& one : rewards) {
    if (!one.Is(ConsumableItemType::Gold)) continue;
    gold.SetActive(true);
    amount.SetText(AmountText(one));
  }
}

void BundleRewardArea::SetRewards(const SDK::StoreItemInfo& item, const std::vector<Game::RewardData>& rewards) {
  noAdsReward->SetActive(item.premiumProvider && Game::AdManager::PlayerSeesAds());
  ShowGold(rewards, *gold, *goldAmount);
  std::vector<Game::RewardData> others = rewards;
  // Gold has its own place, so it is taken out of a copy; the caller's list stays whole.
  std::erase_if(others, [](const Game::RewardData& one) { return one.Is(ConsumableItemType::Gold); });
  shown.Show(others, reward, *row);
}

}  // namespace UI
