#pragma once

#include "level/gameplay/level_based_gameplay_window.h"

namespace UI {

class DailyChallengeTimeAnimator;

/// Levels against the clock. Nobody can think about one while the game is away.
class DailyChallengeGameplayWindow : public LevelBasedGameplayWindow {
 protected:
  void OnCreate() override;
  void OnOpened(bool isResume, bool fromSave) override;
  Engine::Task<> PlayIntro(bool isResume, bool fromSave) override;
  void SetLevelText() override;
  Engine::Color NameColor() const override;

 private:
  Engine::Ref<Engine::Object> blackoutCurtainWhenAppFocus;
  Engine::Ref<DailyChallengeTimeAnimator> dailyChallengeTimeAnimator;
  BOOST_DESCRIBE_CLASS(DailyChallengeGameplayWindow, (LevelBasedGameplayWindow), (), (),
                       (blackoutCurtainWhenAppFocus, dailyChallengeTimeAnimator))
};

}  // namespace UI
