/*
 * Moves reward widgets and fills them by kind of reward. SetData stores the reward and leaves the
 * pictures to the subclass's Fill; PlayAnimation flies the widget to its place and then hands over
 * to FloatingAnim. Both use the same tween, which is stopped when the widget is disabled. The pool
 * builds widgets under one container and switches them on and off.
 */
#include "economy/rewards/reward_item_widget.h"

#include <cmath>
#include <numbers>

#include "app/app_log.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ConsumableRewardItemWidget)
COMPONENT(RaceConsumableRewardItemWidget)
COMPONENT(NonConsumableRewardItemWidget)

using Engine::Vec2;

// Movement

void RewardItemWidget::SetData(const Game::RewardData& to) {
  rewardData = Game::InUse(to);
  Fill(rewardData);
}

void RewardItemWidget::PlayAnimation(Vec2 from, Vec2 to, float toScale, float duration, float stagger,
                                     std::function<void()> onComplete) {
  movement.Kill();
  // A duration of 0.5 with a stagger of 0.25 gives one flight of 0.75 seconds, not a wait and then
  // a flight.
  const float time = duration + stagger;
  Engine::Sequence steps;
  const auto move = Engine::LocalMoveTo(Self(), {to.x, to.y, 0}, time);
  move.From({from.x, from.y, 0}).SetEase(Engine::Ease::OutBack);
  if (onComplete) move.OnComplete(std::move(onComplete));
  steps.Append(move);
  steps.Join(Engine::ScaleTo(Self(), toScale, time).From(0).SetEase(Engine::Ease::OutBack));
  // Floating starts after the landing because it takes the current position as its centre; begun
  // earlier it would hover somewhere on the way.
  steps.OnComplete([this] { FloatingAnim(); });
  steps.SetOwner(*this);
  movement = steps;
}

void RewardItemWidget::FloatingAnim() {
  // Heights are reckoned from this fixed start, so loops don't add up to a drift. One loop is a
  // full sine turn that begins and ends at 0, hence no jump. With height 6 and 4 seconds it is at
  // +6 after one second and at -6 after three.
  const Engine::Vec3 start = Self().LocalPosition();
  movement = Engine::Animate(*this, 0, 2 * std::numbers::pi, floatingDuration, [this, start](double angle) {
    Self().SetLocalPosition({start.x, start.y + floatingHeight * static_cast<float>(std::sin(angle)), start.z});
  });
  movement.SetEase(Engine::Ease::Linear).SetLoops(-1);
}

// What is shown

void ConsumableRewardItemWidget::Fill(const Game::RewardData& reward) {
  if (infiniteGO) infiniteGO->SetActive(reward.IsInfinite());
  iconImage->SetSprite(Picture(reward));
  // A single chest shows no number, two or more do; other rewards show theirs even at 1.
  amountText->Self().SetActive(reward.rewardType != Game::RewardType::Chest || reward.amount > 1);
  amountText->SetText(AmountText(reward));
}

Engine::SpriteRef ConsumableRewardItemWidget::Picture(const Game::RewardData& reward) const {
  // The flag is set from 100 on, but not for timed rewards, whose amount is a time and not a
  // count.
  return RewardSprite(reward, !reward.IsInfinite() && reward.amount > 99);
}

Engine::SpriteRef RaceConsumableRewardItemWidget::Picture(const Game::RewardData& reward) const {
  // 49 gives picture 0, 50 and 99 give 1, 100 gives 2. If the list is too short for that, the
  // ordinary picture is used.
  const std::size_t size = reward.amount < 50 ? 0 : reward.amount < 100 ? 1 : 2;
  return size < rewardSprites.size() ? rewardSprites[size] : ConsumableRewardItemWidget::Picture(reward);
}

void NonConsumableRewardItemWidget::Fill(const Game::RewardData& reward) {
  // A reward of the wrong type is logged, and the widget keeps the pictures it had.
  if (reward.rewardType != Game::RewardType::NonConsumable)
    return Game::AppLog::Error("Reward Data is not NonConsumableRewardData", "SetData");
  mainIcon->SetSprite(RewardSprite(reward));
  const Engine::SpriteRef back = FrameBackground(reward);
  frameBG->Self().SetActive(back != nullptr);
  frameBG->SetSprite(back);
}

// The pool

RewardItemPool::RewardItemPool(Engine::Template source, Engine::Object& container, std::size_t maxSize)
    : pool({.create = [source, parent = Engine::Ref(container)]() -> RewardItemWidget& {
              return *source.Build<RewardItemWidget>(parent.Get(), false);
            },
            .get =
                [](RewardItemWidget& item) {
                  // A used widget still sits where it last floated. Scale isn't reset here;
                  // PlayAnimation starts it from 0.
                  item.Self().SetLocalPosition({});
                  item.Self().SetRotation(0);
                  item.Self().SetActive(true);
                },
            .release = [](RewardItemWidget& item) { item.Self().SetActive(false); },
            .destroy = [](RewardItemWidget& item) { item.Self().Destroy(); }},
           maxSize) {}

}  // namespace UI
