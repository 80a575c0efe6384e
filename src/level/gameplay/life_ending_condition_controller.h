/*
 * Declares the row of hearts that stands for a level's lives. The base class brings in the checker
 * and the changes of its value; this class turns them into full, empty and switched-off hearts.
 * The signals for the start and the resuming of a level drive the bonus heart and the layout.
 */
#pragma once

#include <vector>

#include "app/audio_data.h"
#include "engine/motion/tween.h"
#include "level/gameplay/ending_condition_ui_controller.h"
#include "level/gameplay/life_widget.h"

namespace Engine {
class LinearLayout;
}

namespace UI {

/// The hearts of the level in a row.
class LifeEndingConditionController : public EndingConditionUIController {
 public:
  void SetProperties(Game::LevelEndConditionChecker& checker, bool isExtraLifeActive,
                     bool dontShowStartProcess) override;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void ChangeProgress(int to, int startValue, int previous) override;

 private:
  int RowLength() const { return static_cast<int>(lifeWidgets.size()); }
  // Sets up the whole row without animation: startValue hearts are there, and the first "full" of
  // them are filled.
  void OpenItems(int startValue, int full);
  // True only if the start value exceeds the usual lives and the level has accepted play-on lives.
  bool IsUsingPlayOnAdditionalLife(int startValue) const;
  void SetRewardAreaLayout(int startValue);
  void OnLevelStartAnimationsFinished();
  void OnLevelResumed();
  void HandleBonusLifeActivation();

  // Hearts fill from index 0 and are lost from the highest filled index down. The length limits
  // how many can be shown.
  std::vector<Engine::Ref<LifeWidget>> lifeWidgets;
  Engine::Ref<Engine::ParticleEmitter> lifePoffParticle, bonusLifeParticle;
  Game::AudioData bonusLifeSound;
  Engine::Ref<Engine::LinearLayout> layoutGroup;
  // For up to four lives, for exactly five, and for more.
  int layoutGroupInitialSpacing = 10, layoutGroupFiveLivesSpacing = 5, layoutGroupSixOrMoreLivesSpacing = 5;
  float dailyChallengeFourLivesScale = 0.9f, fiveLivesScale = 0.925f, sixOrMoreLivesScale = 0.9f;

  bool isExtraLifeActive = false, isBonusLifeActive = false;
  /// The last heart comes with a flash, once the level has begun and the row is seen.
  bool isBonusLifeHidden = false, isBonusLifeAnimRequested = false;
  // Its callbacks use this object, so it is killed on disabling and before each new start.
  Engine::Sequence bonusLifeTween;
  BOOST_DESCRIBE_CLASS(LifeEndingConditionController, (EndingConditionUIController), (), (),
                       (lifeWidgets, lifePoffParticle, bonusLifeParticle, bonusLifeSound, layoutGroup,
                        layoutGroupInitialSpacing, layoutGroupFiveLivesSpacing, layoutGroupSixOrMoreLivesSpacing,
                        dailyChallengeFourLivesScale, fiveLivesScale, sixOrMoreLivesScale))
};

}  // namespace UI
