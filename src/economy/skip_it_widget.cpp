/*
 * Lets the player pay for an offer by a click, with a ziri-za or an advertisement, and reports the
 * outcome through OnResult. SetData comes first; a click then starts Pay, which asks canBeHad and
 * goes on to SpendSkipIt or RequestAd. The look depends on the same question as the payment,
 * whether a ziri-za can be used, and is redrawn when that or the button's state may have changed.
 */
#include "economy/skip_it_widget.h"

#include "app/item_types.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/skip_it_save_data.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace UI {

COMPONENT(SkipItWidget)

void SkipItWidget::SetData(Data to) {
  data = std::move(to);
  isDataSet = true;
  if (countDownWidget) countDownWidget->SetRvData(data.usage);
}

void SkipItWidget::OnCreate() {
  CustomButtonWithText::OnCreate();
  Listen<Common::ConsumableEarnedGiven>(&SkipItWidget::OnEarned);
  Listen<Common::ConsumableConsumedGiven>(&SkipItWidget::OnSpent);
  if (countDownWidget) Listen(countDownWidget->OnCountDownEnd, &SkipItWidget::UpdateSkipItWidget);
}

void SkipItWidget::OnEnable() {
  CustomButtonWithText::OnEnable();
  ShowLook();
  // The exchange returns the old value, so the save is marked as changed only the first time.
  if (std::exchange(Game::SkipItSaveData::isVideoKnown, true)) return;
  SDK::SaveManager::MarkChanged<Game::SkipItSaveData>();
}

void SkipItWidget::OnDisable() {
  if (countDownWidget) countDownWidget->Hide();
  CustomButtonWithText::OnDisable();
}

void SkipItWidget::OnEarned(const Game::RewardSignalMeta& meta) {
  if (IsRunning() && meta.rewardData.Is(Game::ConsumableItemType::SkipIt)) UpdateSkipItWidget();
}

// The last one may have gone into the offer beside this one.
void SkipItWidget::OnSpent(const Game::RewardSignalMeta& meta) {
  // While SpendSkipIt pays, the look is left alone, so the last ziri-za doesn't turn the button
  // into one for advertisements before OnResult is out.
  if (IsRunning() && !isSpending && meta.rewardData.Is(Game::ConsumableItemType::SkipIt)) ShowLook();
}

void SkipItWidget::OnStateChanged(State before) {
  CustomButtonWithText::OnStateChanged(before);
  ShowLook();
}

bool SkipItWidget::IsCountDownActive() const { return countDownWidget && countDownWidget->Self().IsActive(); }

void SkipItWidget::UpdateSkipItWidget() {
  const bool waits = countDownWidget && countDownWidget->TryShow();
  // TryShow has to come before ShowLook, which reads whether the countdown is active to set the
  // icon's opacity.
  SetInteractable(!waits && !waitingForAd);
  ShowLook();
}

void SkipItWidget::ShowLook() {
  const bool skipIt = IsSkipIt(), isOff = CurrentState() == State::Disabled;
  if (iconImage) {
    iconImage->SetSprite(skipIt ? skipItIcon : rewardedIcon);
    // Full while the button can be used, faint behind a countdown, and gone when it is disabled
    // for another reason, such as waiting for an advertisement.
    iconImage->color.a = !isOff ? 1 : IsCountDownActive() ? 0.1f : 0;
  }
  const Engine::TextStyle* style = skipIt ? skipItStyle : rewardedStyle;
  if (Label() && style && !isOff) Label()->SetStyle(*style);
  const Engine::SpriteRef background = skipIt ? skipItBackground : rewardedBackground;
  if (auto* image = Self().Get<Engine::Image>(); image && background) image->SetSprite(background);
}

void SkipItWidget::OnClicked() {
  CustomButtonWithText::OnClicked();
  if (!isDataSet) return Engine::Log::Error("SkipItArea is not set. Please set it before calling Clicked()");
  // Until it is known whether it can be had, nobody pays twice, and whoever leaves pays nothing.
  if (!paying.IsRunning()) paying = StartRoutine(Pay());
}

Engine::Task<> SkipItWidget::Pay() {
  // The function is copied, so that a SetData during the wait can't destroy it while its task
  // still runs.
  if (const auto ask = data.canBeHad; ask && !co_await ask()) co_return;
  // Asked after the wait, not before, because the ziri-zas may have changed in the meantime.
  if (IsSkipIt())
    SpendSkipIt();
  else
    RequestAd();
}

void SkipItWidget::SpendSkipIt() {
  // It goes in the same write in which comes what it pays for.
  SDK::SaveManager::SaveTogether([this] {
    isSpending = true;
    const bool isPaid = Game::Pay(Game::ConsumableItemType::SkipIt, 1, data.sinkDiff);
    isSpending = false;
    OnResult(isPaid, false);
  });
}

void SkipItWidget::RequestAd() {
  // Pay ends once the request is sent, so paying no longer holds back a second request; this flag
  // does until the answer.
  if (waitingForAd) return;
  waitingForAd = true;
  SetInteractable(false);
  OnAdRequested();
  // The answer may come when the widget is gone, hence the Ref. The flag falls before
  // UpdateSkipItWidget, which would otherwise keep the button disabled.
  const auto answer = [self = Engine::Ref<SkipItWidget>(*this)](bool success) {
    if (!self) return;
    self->waitingForAd = false;
    self->UpdateSkipItWidget();
    self->OnResult(success, true);
  };
  Engine::Dispatch<Common::RequestRewardedAd>(Game::RewardedAdRequest{data.adOrigin, data.screenName, answer});
}

}  // namespace UI
