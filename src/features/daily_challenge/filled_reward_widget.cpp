/*
 * Draws the progress through a month: a filling bar, a marker for the player and a point for each
 * reward. FilledRewardWidget turns day counts into places along the bar and hands every visible
 * point its reward, target day and look. A point keeps what it was given, because a click on an
 * unclaimed chest later opens a tooltip with the contents. Calling Initialize again updates the
 * same points instead of building new ones.
 */
#include "features/daily_challenge/filled_reward_widget.h"

#include "app/localization_helper.h"
#include "app/time_manager.h"
#include "economy/rewards/reward_item_widget.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(FilledRewardPoint)
COMPONENT(FilledRewardWidget)

// A reward

void FilledRewardPoint::OnCreate() { Listen(prizeButton->Clicked, &FilledRewardPoint::ShowContents); }

void FilledRewardPoint::Initialize(int at, const Game::DailyChallengeRewardData& reward, bool claimed, float scale,
                                   bool hasLine) {
  target = at;
  rewardData = reward;
  isClaimed = claimed;
  // A chest is shown as a single item of its type and needs chestType to be set; without a chest
  // or a reward an empty RewardData stands in.
  const Game::RewardData shown = reward.IsChest() ? Game::ChestRewardData(*reward.chestType, 1)
                                                  : reward.rewardData.value_or(Game::RewardData());
  const bool isWorn = shown.rewardType == Game::RewardType::NonConsumable;
  // The two widgets are unrelated types to the conditional operator, so both are cast to their
  // common base. One of them is hidden each time, since a reused point may have shown the other
  // kind before.
  RewardItemWidget& widget = isWorn ? static_cast<RewardItemWidget&>(*nonConsumableRewardItemWidget)
                                    : static_cast<RewardItemWidget&>(*consumableRewardItemWidget);
  consumableRewardItemWidget->Self().SetActive(!isWorn);
  nonConsumableRewardItemWidget->Self().SetActive(isWorn);
  widget.SetData(shown);
  widget.Self().SetLocalScale({scale, scale, 1});
  rewardProgressText->SetText(std::to_string(target));
  tick->SetActive(claimed);
  placementLine->SetActive(hasLine);
}

void FilledRewardPoint::ShowContents() {
  if (!rewardData.IsChest() || isClaimed) return;
  const auto tooltip = std::make_shared<RewardMiniPopupProperties>();
  const int days = Game::TimeManagerHelper::DaysInMonth(0);
  // Special rewards for this day come first in the tooltip, followed by the chest's own; without
  // any, the chest's own stand alone.
  if (const auto* special = Game::DailyChallengeConfigHelper::FindSpecialRewards(target, days))
    tooltip->rewardDatas = special->chestRewardData;
  tooltip->rewardDatas.insert(tooltip->rewardDatas.end(), rewardData.chestRewardData.begin(),
                              rewardData.chestRewardData.end());
  tooltip->requestingButton = prizeButton;
  tooltip->pointerPosition = Engine::Vec2(tooltipComeOutPoint->Position());
  tooltip->isFlipped = true;
  tooltip->itemScale = 0.8f;
  Engine::Dispatch<RequestShowRewardMiniPopup>(tooltip);
}

// The way to them

void FilledRewardWidget::Initialize(int completed, int days,
                                    const std::vector<Game::DailyChallengeRewardData>& rewards) {
  // Read at the time of the call, so the parent must have its final width by then, and days must
  // be above zero.
  const float width = rewardPointsParent->Size().x;
  const float way = Game::LocalizationHelper::IsRTL() ? -1 : 1;
  const auto placeOf = [&](int count) {
    // Measured from the middle. With 30 days and a width of 600, day 15 lies at 0 and day 30 at
    // 300; right to left, day 30 lies at -300.
    return way * (static_cast<float>(count) / static_cast<float>(days) - 0.5f) * width;
  };
  fillImage->fillAmount = static_cast<float>(completed) / static_cast<float>(days);
  float place = placeOf(completed);
  // Keeps the marker off the ends of the bar: on 0 or 1 won days it moves inwards, and on a full
  // month back from the far end.
  if (completed < 2) place += way * rewardPointHorizontalOffset;
  if (completed >= days) place -= way * rewardPointHorizontalOffset;
  playerPoint->SetAnchoredPosition({place, playerPoint->AnchoredPosition().y});
  currentProgressText->SetText(std::to_string(completed));

  // Points are never removed; a shorter list hides the surplus below and a longer one builds what
  // is missing.
  while (points.size() < rewards.size())
    points.emplace_back(*rewardPoint.Build<FilledRewardPoint>(rewardPointsParent.Get()));
  for (std::size_t i = 0; i < points.size(); ++i) {
    FilledRewardPoint& point = *points[i];
    point.Self().SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    const int target = rewards[i].TargetIn(days);
    point.Self().SetAnchoredPosition({placeOf(target), 0});
    // Size and line follow the index in the list, not the day, so the order of the rewards
    // matters. The last one has no line.
    point.Initialize(target, rewards[i], completed >= target,
                     rewardPointBaseScale + rewardPointScaleIncreaseMultiplier * static_cast<float>(i),
                     i + 1 < rewards.size());
  }
}

}  // namespace UI
