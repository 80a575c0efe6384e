#include "features/partners/partner_rewards.h"

#include "economy/rewards/reward_item_container.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(PartnerRewards)

void PartnerRewards::Show(const std::vector<Game::RewardData>& rewards) {
  for (std::size_t i = 0; i < cells.size(); ++i) {
    cells[i]->Self().Parent()->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    cells[i]->Configure(rewards[i], true, true);
    // What has no amount below it stands in the middle.
    if (!rewards[i].IsConsumable()) cells[i]->Self().SetLocalPosition({0, -22, 0});
  }
}

}  // namespace UI
