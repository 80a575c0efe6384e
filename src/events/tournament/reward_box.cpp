/*
 * Shows a rank's reward as the thing itself or as a chest, and opens a bubble with the contents on
 * a click.
 */
#include "events/tournament/reward_box.h"

#include "economy/chests.h"
#include "economy/rewards/reward_item_container.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(RewardBox)

void RewardBox::OnCreate() { Listen(chestInfoButton->Clicked, &RewardBox::ShowContent); }

void RewardBox::UpdateRewardBox(const Game::ChestData* chest) {
  // A copy, so the bubble can be opened later without the chest's data.
  content = chest ? chest->chestRewardData.slots : std::vector<Game::RewardData>();
  Self().SetActive(!content.empty());
  // Has to come before `front()` and before `chest` is read below, as neither is valid without
  // content.
  if (content.empty()) return;
  // Two slots show a chest that can be touched; a single one shows its reward with the button off,
  // unless `showChestAnyway` is set.
  const bool isChest = content.size() > 1 || showChestAnyway;
  item->Configure(isChest ? Game::ChestRewardData(chest->chestType, 1) : content.front(), !isChest, false);
  chestInfoButton->SetInteractable(isChest);
}

void RewardBox::ShowContent() { ShowRewardBubble(*chestInfoButton, chestInfoButton->Self(), content); }

}  // namespace UI
