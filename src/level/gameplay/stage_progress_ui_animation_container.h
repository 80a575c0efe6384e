#pragma once

#include <vector>

#include "level/gameplay/stage_progress_ui_animation_item.h"

namespace UI {

/// The boards of a level in a row, full up to the one that is played.
class StageProgressUIAnimationContainer : public Engine::Component {
 public:
  void Initialize(Game::LevelDifficulty difficulty, int currentStageIndex, int stageCount);
  /// Fills those after `stageIndexFrom`, up to `stageIndexTo`. Tells the end, but not of one that was stopped.
  void AnimateStageProgress(int stageIndexFrom, int stageIndexTo, std::function<void()> onComplete = {});
  /// Empties them from `stageIndexFrom` down to `stageIndexTo`, both included.
  void AnimateStageReversedProgress(int stageIndexFrom, int stageIndexTo, std::function<void()> onComplete = {});
  void ResetAllStages();
  void KillFillAnimation() { progressSequence.Kill(); }

 protected:
  void OnDisable() override { KillFillAnimation(); }

 private:
  bool IsInRange(int lowest, int highest) const;
  void Run(const Engine::Sequence& sequence, std::function<void()> onComplete);

  std::vector<Engine::Ref<StageProgressUIAnimationItem>> stageItems;
  float circleAnimationDuration = 0.3f, lineAnimationDuration = 0.3f;
  float delayBtwStagePoints = 0.1f;
  float reverseAnimationStartDelay = 0.15f, reverseAnimationEndDelay = 0.15f, reversedDelayBtwStagePoints = 0.1f;
  Engine::Sequence progressSequence;
  BOOST_DESCRIBE_CLASS(StageProgressUIAnimationContainer, (), (), (),
                       (stageItems, circleAnimationDuration, lineAnimationDuration, delayBtwStagePoints,
                        reverseAnimationStartDelay, reverseAnimationEndDelay, reversedDelayBtwStagePoints))
};

}  // namespace UI
