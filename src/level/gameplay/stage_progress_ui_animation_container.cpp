/*
 * Shows the stages of a level as a row of items and fills or empties them one after another.
 * Initialize sets the resting state; the two Animate methods build a sequence from the items' own
 * animations and hand it to Run, which keeps it in progressSequence. Only one such sequence is
 * kept at a time, and it is killed when the component is disabled.
 */
#include "level/gameplay/stage_progress_ui_animation_container.h"

#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(StageProgressUIAnimationContainer)

using Engine::Ease;

void StageProgressUIAnimationContainer::Initialize(Game::LevelDifficulty difficulty, int currentStageIndex,
                                                   int stageCount) {
  KillFillAnimation();
  int index = 0;
  for (const auto& item : stageItems) {
    item->SetShown(index < stageCount);
    item->SetDifficulty(difficulty);
    // The current stage counts as full: with index 1 of 3 stages, items 0 and 1 are full, 2 is
    // empty, and those from 3 on are hidden.
    item->Set(index++ <= currentStageIndex);
  }
}

void StageProgressUIAnimationContainer::ResetAllStages() {
  for (const auto& item : stageItems) item->Set(false);
}

bool StageProgressUIAnimationContainer::IsInRange(int lowest, int highest) const {
  if (lowest >= 0 && highest < static_cast<int>(stageItems.size())) return true;
  Engine::Log::Error("Stage index out of range");
  return false;
}

void StageProgressUIAnimationContainer::AnimateStageProgress(int from, int to, std::function<void()> onComplete) {
  // Out of range nothing is played, and onComplete isn't called either.
  if (!IsInRange(from, to)) return;
  const StageProgressUIAnimationItem::Pace pace{circleAnimationDuration, lineAnimationDuration, Ease::OutBack,
                                                Ease::InCubic};
  Engine::Sequence all;
  for (int i = from + 1; i <= to; ++i) {
    StageProgressUIAnimationItem& item = *stageItems[static_cast<std::size_t>(i)];
    // Emptied while the sequence is built, so from 0 to 2 both 1 and 2 are empty before 1 begins
    // to fill.
    item.Set(false);
    all.Append(item.PlayFillAnimation(true, pace));
    if (i < to) all.Wait(delayBtwStagePoints);
  }
  Run(all, std::move(onComplete));
}

void StageProgressUIAnimationContainer::AnimateStageReversedProgress(int from, int to,
                                                                     std::function<void()> onComplete) {
  // This way runs downwards, so `to` is the lowest index.
  if (!IsInRange(to, from)) return;
  const StageProgressUIAnimationItem::Pace pace{circleAnimationDuration, lineAnimationDuration, Ease::InBack,
                                                Ease::OutCubic};
  Engine::Sequence all;
  all.Wait(reverseAnimationStartDelay);
  for (int i = from; i >= to; --i) {
    StageProgressUIAnimationItem& item = *stageItems[static_cast<std::size_t>(i)];
    item.Set(true);
    all.Append(item.PlayFillAnimation(false, pace));
    if (i > to) all.Wait(reversedDelayBtwStagePoints);
  }
  all.Wait(reverseAnimationEndDelay);
  Run(all, std::move(onComplete));
}

void StageProgressUIAnimationContainer::Run(const Engine::Sequence& sequence, std::function<void()> onComplete) {
  // The former sequence is stopped first, or both would work on the same items.
  KillFillAnimation();
  progressSequence = sequence;
  sequence.SetOwner(*this);
  if (onComplete) sequence.OnComplete(std::move(onComplete));
}

}  // namespace UI
