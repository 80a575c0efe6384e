/*
 * Shows on the menu that a multiplier booster runs, and plays its arrival when one was given. An
 * earned booster or a won streak goes through File into the reward queue, whose turn leads by way
 * of Show to Animate or InstantAnimate. The queue then waits for AnimationCompleted. Fetched
 * configs and the manager's change signal bypass the queue and set the buttons at once.
 */
#include "economy/rewards/multiplier_booster_reward_controller.h"

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/haptic_helper.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/multiplier_booster_timer_widget.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "economy/rewards/reward_priorities.h"
#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(MultiplierBoosterRewardButtonContainer)
COMPONENT(MultiplierBoosterRewardController)

using Booster = Game::MultiplierBoosterManager;
using Engine::Dispatch;

namespace {
// A booster that is active doesn't count while the feature is unavailable.
bool IsMultiplied() { return Booster::IsMultiplierBoosterActive() && Booster::IsMultiplierBoosterAvailable(); }
}  // namespace

// A button

void MultiplierBoosterRewardButtonContainer::ChangeActivationState(bool isActive) {
  // A fade may have been stopped halfway, so it is killed before the alpha is put back to 1;
  // otherwise it would go on writing its own value.
  imageTween.Kill();
  containerImage->color.a = 1;
  contentContainer->SetActive(isActive);
  if (!isActive) return boosterActiveParticle->Stop(true);
  // Refreshes come here repeatedly, so a particle that already plays isn't started again.
  if (!boosterActiveParticle->IsPlaying()) boosterActiveParticle->Play();
}

void MultiplierBoosterRewardButtonContainer::ChangeActivationStateWithAnim(bool isActive,
                                                                           Engine::Completion<> shown) {
  // The content is switched on even when the light is to go, since the fade needs something to be
  // seen on. The real state is set when the tween completes, which also brings the alpha back to 1
  // after a fade to 0.
  ChangeActivationState(true);
  imageTween = FadeTo(*containerImage, isActive ? 1 : 0, 1).From(isActive ? 0 : 1).SetEase(Engine::Ease::OutCubic);
  imageTween.OnComplete([this, isActive] { ChangeActivationState(isActive); }).OnEnd([shown] { shown(); });
}

// What was given

void MultiplierBoosterRewardController::OnCreate() {
  Listen<Common::ConsumableEarnedGiven>([this](const Game::RewardSignalMeta& earned, const Game::DiffInfo& why) {
    if (earned.rewardData.Is(Game::ConsumableItemType::MultiplierBooster)) File(why);
  });
  Listen<Common::UpdateWinStreakCountForGift>([this](bool won, bool) {
    using Gift = Game::PreLevelPopupRemoteConfigs;
    // Equality, not at least: with a target of 3 the third win files the tutorial and the fourth
    // doesn't.
    if (won && Gift::PreLevelPopupIsActive &&
        Game::GlobalSaveData::WinStreakCountForGift == Gift::TargetWinStreakCountForGift)
      File({Game::DiffReason::multiplier_booster, Game::DiffReasonAction::multiplier_booster_tutorial});
  });
  Listen<Common::RemoteConfigFetched>([this] { UpdateContainers(); });
  if (auto* manager = Game::AppManager::GetManager<Booster>())
    Listen(manager->OnMultiplierBoosterActiveChanged, &MultiplierBoosterRewardController::OnActiveChanged);
  Listen(multiplierBoosterTimeContainer->Self().Get<Engine::Button>()->Clicked,
         [] { OpenScreen(ScreenId::MultiplierBoosterWinStreakGiftInfoPopup); });
  UpdateContainers();
}

std::optional<int> MultiplierBoosterRewardController::Priority(const RewardPriorities& priorities,
                                                               Game::DiffReason) const {
  return priorities.MultiplierBoosterReward;
}

void MultiplierBoosterRewardController::File(const Game::DiffInfo& why) {
  // While an earlier display is still filed another grant adds none; the one that is waiting shows
  // the state as it is when its turn comes.
  if (!Booster::IsMultiplierBoosterAvailable() || !filed.expired()) return;
  // The queued action holds the strong pointer and `filed` just watches it. Once the last copy of
  // the action is gone `filed` expires and the next grant can be filed, without a flag to reset on
  // every way out.
  const auto mark = std::make_shared<bool>(true);
  filed = mark;
  Game::MenuRewardData data;
  data.menuOperationType = Game::MenuOperationType::MultiplierBooster;
  Dispatch<EnqueueReward>(Engine::Ref<MenuRewardsControllerBase>(*this), why, [this, mark, data] { Show(data); });
}

void MultiplierBoosterRewardController::Animate(const Game::MenuData&) {
  // The animation can outlast the controller, so the callback tests the reference first.
  const Engine::Completion<> completed([self = Engine::Ref(this)] {
    if (self) self->AnimationCompleted();
  });
  multiplierBoosterTimeContainer->PlayOpenAnimation({[self = Engine::Ref(this), completed](bool isFirst) {
    if (!self) return;
    // Buttons fade on a first opening if they can be seen, and report through `completed`; the
    // others take their state at once.
    for (const auto& button : self->rewardContainers)
      if (isFirst && button->Self().IsActiveInTree())
        button->ChangeActivationStateWithAnim(IsMultiplied(), completed);
      else
        button->ChangeActivationState(IsMultiplied());
  }});
}

void MultiplierBoosterRewardController::InstantAnimate(const Game::MenuData&) {
  UpdateContainers();
  // Completion is sent from within the queue's own call to the action, so the queue must be ready
  // for it before it starts one.
  AnimationCompleted();
}

// Whether it runs

void MultiplierBoosterRewardController::UpdateContainers() {
  multiplierBoosterTimeContainer->Refresh();
  for (const auto& button : rewardContainers) button->ChangeActivationState(IsMultiplied());
}

void MultiplierBoosterRewardController::OnActiveChanged(bool, bool now) {
  // A start asks again whether rewards are multiplied; an end takes the signal's word and puts the
  // buttons out directly.
  if (now) return UpdateContainers();
  multiplierBoosterTimeContainer->Close();
  for (const auto& button : rewardContainers) button->ChangeActivationState(false);
}

}  // namespace UI
