/*
 * Shows a series' rewards side by side with pictures borrowed from a shared pool, returning the
 * old ones before it takes new ones and changing nothing while there is no pool.
 */
#include "features/series/gift_box_hud.h"

#include "app/reward_data.h"
#include "economy/rewards/reward_item_container.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_manager.h"

namespace UI {

COMPONENT(GiftBoxHud)

void GiftBoxHud::SetHud(const std::string& serieId) {
  auto* pool = RewardContainerPoolManager::Instance();
  if (!pool) return;
  for (const auto& icon : std::exchange(icons, {}))
    if (icon) pool->ReturnRewardVisualItemToPool(*icon);
  const std::vector<Game::RewardData> rewards = Game::MultipleSeriesManager::GetRewardOfSerie(serieId);
  while (cells.size() < rewards.size()) cells.emplace_back(cell.Build(&Self()));
  // Cells are kept for later: after three rewards, a series with two hides the third cell.
  for (std::size_t i = 0; i < cells.size(); ++i) {
    cells[i]->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    if (auto* icon = pool->GetRewardVisualItemFromPool(rewards[i], *cells[i], rewards[i].IsConsumable(), false))
      icons.emplace_back(icon);
  }
}

}  // namespace UI
