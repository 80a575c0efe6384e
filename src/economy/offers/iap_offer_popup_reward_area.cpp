/*
 * Fills a grid with reward cards and works out how many lines they take, so that a popup can size
 * itself after `SetRewards`.
 */
#include "economy/offers/iap_offer_popup_reward_area.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "engine/canvas/layout.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(IAPOfferPopupRewardArea)

void IAPOfferPopupRewardArea::SetRewards(const std::vector<Game::RewardData>& rewards, bool isPremiumProvider) {
  shown.Show(rewards, reward, Self());
  if (noAdsReward) noAdsReward->SetActive(isPremiumProvider && Game::AdManager::PlayerSeesAds());
}

int IAPOfferPopupRewardArea::Lines() const {
  const int columns = std::max(1, Self().Get<Engine::GridLayout>()->Columns());
  const int cards = shown.Count() + (HasNoAds() ? 1 : 0);
  // Rounds up: 7 cards in 3 columns give (7 + 2) / 3 = 3 lines. An empty area still counts as one.
  return std::max(1, (cards + columns - 1) / columns);
}

float IAPOfferPopupRewardArea::LineHeight() const {
  const auto* grid = Self().Get<Engine::GridLayout>();
  return grid->CellSize().y + grid->Spacing().y;
}

}  // namespace UI
