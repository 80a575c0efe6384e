/*
 * Shows the next chest with one dash for each stage on the way to it. FindStageInfo picks the
 * chest and keeps where its stretch begins and how long it is; the drawing methods count from
 * there. Winning a stage only moves the bar along this stretch, and UpdateButtonWithAnimation then
 * looks for the next one.
 */
#include "features/brick_breaker/brick_breaker_reward_button.h"

#include "app/app_manager.h"
#include "app/chest_type.h"
#include "app/item_sprites.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "features/brick_breaker/brick_breaker_event_manager.h"
#include "ui/widgets/dashed_progress_bar.h"

namespace UI {

COMPONENT(BrickBreakerRewardUIButton)

using Engine::Ease;
using Game::BrickBreakerEventManager;

void BrickBreakerRewardUIButton::InitializeButton() {
  Halt();
  FindStageInfo();
  UpdateButtonVisuals();
}

void BrickBreakerRewardUIButton::FindStageInfo() {
  // These values stay when there is no manager or no chest lies ahead: a bar without dashes, and a
  // bronze chest.
  previousCompletedStage = currentStageToComplete = 0;
  currentChestType = Game::ChestType::Bronze;
  const auto* manager = Game::AppManager::GetManager<BrickBreakerEventManager>();
  if (!manager) return;
  int previous = 0;
  for (const Game::BrickBreakerStageRewardData& chest : manager->Chests()) {
    // Needs the chests in rising order of their stages. With chests at 3, 7 and 12 and index 4,
    // the one at 7 is next: 3 lie before it, and the stretch has 4. At index 3 the first chest
    // counts as reached already.
    if (manager->CurrentStageIndex() < chest.stageNumber) {
      previousCompletedStage = previous;
      currentStageToComplete = chest.stageNumber - previous;
      currentChestType = chest.chestData.chestType;
      return;
    }
    previous = chest.stageNumber;
  }
}

void BrickBreakerRewardUIButton::UpdateButtonVisuals() {
  const auto* manager = Game::AppManager::GetManager<BrickBreakerEventManager>();
  // In that example 4 - 3 = 1 dash of 4 is filled.
  const int done =
      manager && currentStageToComplete > 0 ? manager->CurrentStageIndex() - previousCompletedStage : 0;
  progressBar->SetDashBar(currentStageToComplete, done);
  chestImage->SetSprite(Game::ChestSprite(currentChestType));
}

void BrickBreakerRewardUIButton::UpdateProgressWithAnimation() {
  // Uses the stretch as it was found before the win: index 7 gives 7 - 3 = 4 of 4, a full bar. A
  // new search here would jump to the next chest.
  const auto* manager = Game::AppManager::GetManager<BrickBreakerEventManager>();
  progressBar->SetDashBarWithAnimation(currentStageToComplete,
                                       manager->CurrentStageIndex() - previousCompletedStage);
}

void BrickBreakerRewardUIButton::UpdateButtonWithAnimation() {
  const auto resize = [this](float to, Ease ease) {
    Engine::Sequence both;
    both.Append(Engine::ScaleTo(chestImage->Self(), to, 0.3f).SetEase(ease))
        .Join(Engine::ScaleTo(progressBar->Self(), to, 0.3f).SetEase(ease));
    return both;
  };
  buttonAnimationSequence.Kill();
  Engine::Sequence change;
  // Chest and bar are exchanged while both have shrunk to 0, so the change itself isn't seen.
  change.Append(resize(0, Ease::InBack))
      .Call([this] {
        FindStageInfo();
        UpdateButtonVisuals();
      })
      .Append(resize(1, Ease::OutBack));
  change.SetOwner(*this);
  buttonAnimationSequence = change;
}

void BrickBreakerRewardUIButton::Halt() {
  buttonAnimationSequence.Kill();
  progressBar->HaltProgressBarAnimation();
  // A sequence killed midway leaves the parts at some scale between, even at 0, where they would
  // stay invisible.
  for (Engine::Object* part : {&chestImage->Self(), &progressBar->Self()}) part->SetLocalScale({1, 1, 1});
}

}  // namespace UI
