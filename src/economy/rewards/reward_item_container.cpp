/*
 * Fills, fades and lends reward displays. The pool manager hands out an item under the borrower's
 * parent and configures it; on return the item is reset and moved back under the manager.
 * Configure keeps the amount and whether it is a time, so that the text can be written again when
 * the language changes. The fades share one tween, and a new one replaces the last.
 */
#include "economy/rewards/reward_item_container.h"

#include "app/localization_helper.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(RewardItemContainer)
COMPONENT(RewardContainerPoolManager)

void RewardItemContainer::OnCreate() {
  Listen<Engine::LocalizationUpdated>([this] { SetAmount(); });
}

void RewardItemContainer::ResetItem() {
  // The fade goes first, or it would go on changing the alphas of an item that waits in the pool.
  // Full alpha then spares the next borrower what the last one faded.
  fade.Kill();
  image->color.a = unlimitedSign->color.a = amountText->color.a = 1;
  Self().SetActive(false);
}

void RewardItemContainer::Configure(const Game::RewardData& promised, bool shouldShowAmount, bool ignoreMask,
                                    int overrideAmount) {
  const Game::RewardData reward = Game::InUse(promised);
  amount = overrideAmount > 0 ? overrideAmount : reward.amount;
  isTimed = reward.IsInfinite();
  // Anchors on the parent's corners and no extra size make the item fill its parent. Scale and
  // rotation are reset as well, since the last place may have changed them.
  Self().SetAnchors({0, 0}, {1, 1});
  Self().SetSizeDelta({0, 0});
  Self().SetLocalPosition({});
  Self().SetLocalScale({1, 1, 1});
  Self().SetRotation(0);
  image->maskable = frameBGImage->maskable = amountText->maskable = unlimitedSign->maskable = !ignoreMask;
  unlimitedSign->Self().SetActive(isTimed);
  image->SetSprite(RewardSprite(reward));
  const Engine::SpriteRef back = FrameBackground(reward);
  // Not every reward has a background; without one the whole object is off rather than an image
  // without a sprite.
  frameBGImage->Self().SetActive(back != nullptr);
  frameBGImage->SetSprite(back);
  SetAmount();
  amountText->Self().SetActive(shouldShowAmount && reward.rewardType != Game::RewardType::NonConsumable);
  Self().SetActive(true);
}

void RewardItemContainer::SetAmount() {
  // For timed rewards the amount is minutes: 90 takes the format with hours at most, 45 the one
  // with days. Other amounts are plain numbers.
  const auto time = Engine::TimeSpan::Minutes(amount);
  amountText->SetText(!isTimed       ? Engine::WithThousands(amount)
                      : amount >= 60 ? Game::ToDisplayTimeWithMaximumHour(time)
                                     : Game::ToDisplayTimeWithDay(time, 1));
}

void RewardItemContainer::SetAmountTextColor(Engine::Color color) { amountText->color = color; }

void RewardItemContainer::FadeTo(float picture, float text, float duration) {
  fade.Kill();
  Engine::Sequence steps;
  // A negative value leaves picture and unlimited sign as they are, so that FadeInfosOut touches
  // just the amount.
  if (picture >= 0) {
    steps.Append(Engine::FadeTo(*image, picture, duration).SetEase(Engine::Ease::Linear));
    steps.Join(Engine::FadeTo(*unlimitedSign, picture, duration).SetEase(Engine::Ease::Linear));
  }
  steps.Join(Engine::FadeTo(*amountText, text, duration).SetEase(Engine::Ease::InSine));
  // The picture stays faded; the amount is there again when the picture is.
  steps.OnEnd([label = amountText] {
    // Captures the label and not the item, and tests it, as it may be gone by then.
    if (label) label->color.a = 1;
  });
  fade = steps;
}

void RewardItemContainer::Fade(bool fadeIn, float duration) { FadeTo(fadeIn, fadeIn, duration); }
// At 0.3 for the picture the amount goes to 0.6.
void RewardItemContainer::Fade(float endVal, float duration) { FadeTo(endVal, 2 * endVal, duration); }
void RewardItemContainer::FadeInfosOut(float duration) { FadeTo(-1, 0, duration); }

void RewardItemContainer::FadeOutInstantly() {
  // Killed before the alphas are set, so that the fade can't overwrite the zeros.
  fade.Kill();
  image->color.a = unlimitedSign->color.a = amountText->color.a = 0;
}

// The pool

void RewardContainerPoolManager::OnCreate() {
  instance = this;
  pool = std::make_unique<Engine::Pool<RewardItemContainer>>(Engine::Pool<RewardItemContainer>::Handlers{
      .create = [this]() -> RewardItemContainer& { return *item.Build<RewardItemContainer>(&Self()); },
      .get = nullptr,
      .release = [](RewardItemContainer& one) { one.ResetItem(); },
      .destroy = nullptr});
}

void RewardContainerPoolManager::OnDestroy() {
  // If a newer manager has already taken the place, the old one leaves it alone.
  if (instance == this) instance = nullptr;
}

RewardItemContainer* RewardContainerPoolManager::GetRewardVisualItemFromPool(const Game::RewardData& reward,
                                                                             Engine::Object& parent,
                                                                             bool shouldShowAmount,
                                                                             bool ignoreMask) {
  // Callers must expect null, for chests and also for rewards without an item type.
  if (reward.rewardType == Game::RewardType::Chest || !reward.itemType) return nullptr;
  RewardItemContainer& taken = pool->Get();
  taken.Self().SetParent(&parent);
  taken.Configure(reward, shouldShowAmount, ignoreMask);
  return &taken;
}

void RewardContainerPoolManager::ReturnRewardVisualItemToPool(RewardItemContainer& one) {
  pool->Release(one);
  // Back under the manager, so that the item doesn't depend on the borrower's object while it
  // waits.
  one.Self().SetParent(&Self());
}

}  // namespace UI
