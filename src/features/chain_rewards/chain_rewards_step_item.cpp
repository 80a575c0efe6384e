/*
 * Fills one card with a step of the chain and handles taps on it. Show sets everything anew, since
 * the road reuses its cards for later steps. Whether a card is locked is not stored but worked out
 * from the save, so look and price must be refreshed when the current step moves on. A tap ends in
 * a shake, in a free step handed out at once, or in a purchase; only the last two can raise
 * Collected, on which the road moves up.
 */
#include "features/chain_rewards/chain_rewards_step_item.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/item_sprites.h"
#include "economy/rewards/tooltip_popup.h"
#include "economy/store/iap_price_button.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/chain_rewards/chain_rewards_signals.h"
#include "ui/widgets/lock_item.h"
#include "ui/widgets/shine.h"

namespace UI {

COMPONENT(ChainRewardsEventStepUIItem)

using Engine::Dispatch;
using Save = Game::ChainRewardsSaveData;
using Store = Game::IAPPurchaseHandlerController;

void ChainRewardsEventStepUIItem::OnCreate() {
  Listen(buyButton->Clicked, &ChainRewardsEventStepUIItem::OnBuyClicked);
  Listen(chestButton->Clicked, &ChainRewardsEventStepUIItem::OnChestClicked);
}

// With step 2 current, step 3 is locked and step 2 is not. When no step is left, nothing is
// locked.
bool ChainRewardsEventStepUIItem::IsLocked() const {
  const auto* current = Save::GetCurrentStepData();
  return current && current->stepId < step.stepId;
}

void ChainRewardsEventStepUIItem::Show(const Game::ChainRewardsEventStepData& to, const std::string& screen) {
  step = to;
  screenName = screen;
  Self().SetName("Step" + std::to_string(step.stepId + 1));
  // The last use may have left the card and its button shrunk to 0 by Collect and PlayCheckMark,
  // so tweens are stopped before the scales are restored.
  Engine::KillTweens(Self());
  Self().SetLocalScale({1, 1, 1});
  buyButtonContainerGo->SetLocalScale({1, 1, 1});
  checkMarkImageGo->SetActive(false);
  lockItem->Reset();
  lockItem->Self().SetActive(IsLocked());
  ShowLocked(IsLocked());
  ShowPrice();
  ShowRewards();
}

void ChainRewardsEventStepUIItem::ShowLocked(bool isLocked) {
  background->SetSprite(isLocked ? defaultSprite : currentSprite);
  lockedLook->SetActive(isLocked);
  shineFx->ToggleShine(!isLocked);
  buyButton->Label()->SetStyle(isLocked ? "ButtonGrey" : "ButtonGreen");
}

void ChainRewardsEventStepUIItem::ShowPrice() {
  if (step.IsFree()) {
    buyButton->SetTerm("ChainRewards/Free");
    return buyButton->SetFree();
  }
  buyButton->SetTerm("ChainRewards/Price");
  // A locked card doesn't ask whether the product is available, since a tap on it buys nothing.
  // PlayUnlockAnimation calls this again, because from then on it matters.
  buyButton->SetButtonPrice(Store::GetPrice(step.iapKey), Store::GetCurrencyCode(step.iapKey),
                            IsLocked() || Store::IsAvailable(step.iapKey));
}

void ChainRewardsEventStepUIItem::ShowRewards() {
  static const std::vector<Game::RewardData> None;
  chestButton->Self().SetActive(IsChest());
  nonChestRewardsContainer->SetActive(!IsChest());
  // Four rewards or more are shown only as a chest; the tap on it lists them.
  if (IsChest()) return chestImage->SetSprite(Game::ChestSprite(step.itemData.chestType));
  const bool isAlone = Rewards().size() == 1;
  // One reward goes to the first list, two or three to the second. The other list gets an empty
  // set, as the card may have shown a step of the other kind before.
  shownAlone.Show(isAlone ? Rewards() : None, singleReward, *nonChestRewardsContainer);
  shown.Show(isAlone ? None : Rewards(), reward, *nonChestRewardsContainer);
}

void ChainRewardsEventStepUIItem::OnBuyClicked() {
  if (!isTappable) return;
  if (IsLocked()) {
    Game::HapticHelper::Play(Game::HapticType::MediumImpact);
    Game::PlaySound(Game::AudioEnum::LockedButton);
    lockItem->PlayButtonShakeAnimation();
    return OnLockItemClicked();
  }
  // A purchase may be answered after the popup has closed or the card is gone, hence the reference
  // that is checked and the look at the tree. Nothing is lost by staying silent: the next Show
  // goes by the save.
  const auto collected = [self = Engine::Ref<ChainRewardsEventStepUIItem>(*this)](bool success) {
    if (!success || !self || !self->Self().IsActiveInTree()) return;
    self->Collected(self.Get());
  };
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
  if (!step.IsFree())
    return Dispatch<Game::RequestChainRewardsEventIAPBuyOperation>(
        {.screen = screenName,
         .placement = "buy_step_" + std::to_string(step.stepId),
         .step = step,
         .onResult = collected});
  // The step is handed out first and the card reports after, because the road reads the saved
  // progress to find what comes next.
  Dispatch<Game::ChainRewardsEventStepDataCollected>(step);
  collected(true);
}

// Not held back by the lock, so the player can look into a chest that is still out of reach.
void ChainRewardsEventStepUIItem::OnChestClicked() {
  ShowRewardBubble(*chestButton, chestButton->Self(), Rewards());
}

void ChainRewardsEventStepUIItem::PlayUnlockAnimation() {
  Game::PlaySound(Game::AudioEnum::SeatPassPremiumUnlock);
  lockItem->PlayUnlockAnimation(0);
  // The look is passed in, but ShowPrice asks the save, which must already have reached this step.
  ShowLocked(false);
  ShowPrice();
}

float ChainRewardsEventStepUIItem::PlayCheckMark() {
  constexpr float Half = 0.2f;
  ScaleTo(*buyButtonContainerGo, 0, Half).SetOwner(*this);
  checkMarkImageGo->SetActive(true);
  checkMarkImageGo->SetLocalScale({0, 0, 1});
  ScaleTo(*checkMarkImageGo, 1, Half).SetDelay(Half).SetOwner(*this);
  return 2 * Half;
}

}  // namespace UI
