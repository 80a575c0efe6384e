/*
 * Hands each value to its own part of the bar. Fill and count aren't derived from each other, so
 * the caller has to set both to keep them in step.
 */
#include "ui/widgets/reward_progress_bar.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/widgets/generic_progress_bar.h"

namespace UI {

COMPONENT(RewardProgressBar)

void RewardProgressBar::SetPercent(float percent) { fillBar->SetFill(percent); }

void RewardProgressBar::SetProgressText(int current, int max) {
  progressText->SetText(std::to_string(current) + "/" + std::to_string(max));
}

// Also clears away the amount left by an earlier reward that had one.
void RewardProgressBar::SetReward(Engine::SpriteRef rewardSprite) {
  rewardImage->SetSprite(rewardSprite);
  rewardAmountText->Self().SetActive(false);
}

void RewardProgressBar::SetReward(Engine::SpriteRef rewardSprite, int rewardAmount) {
  // Must come first, since this overload hides the amount that is shown again below.
  SetReward(rewardSprite);
  rewardAmountText->SetNumber(rewardAmount);
  rewardAmountText->Self().SetActive(true);
}

void RewardProgressBar::SetCollectedItemSprite(Engine::SpriteRef collectedItemSprite) {
  collectedItemImage->SetSprite(collectedItemSprite);
}

}  // namespace UI
