/*
 * Declares the row, the chest and the step button that the missions popup is made of. The popup
 * pushes an index and a redraw into them, and they report clicks through events that carry the
 * index back. References and sprites are listed in BOOST_DESCRIBE_CLASS, while indexes and tweens
 * are state of the running item and stay out of it.
 */
#pragma once

#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "features/missions/mission_event_data.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class LockItem;

/// A row of the missions' popup: what is to do, how much of it is done, and the points for it.
class MissionEventTaskUIItem : public Engine::Component {
 public:
  /// Its points are on their way to the bar.
  Engine::Event<int /* task */> TaskUIItemCollectClicked;
  // Raised by a click while the step is locked. It carries the step and not the mission, since the
  // popup works out the waiting days from it.
  Engine::Event<int /* step */> TaskUIItemTooltipRequested;

  // Only stores the indexes and draws nothing, so UpdateVisual has to follow.
  void SetData(int task, int step);
  /// What was done since the player last looked is filled before their eyes.
  void UpdateVisual();
  // Call it after UpdateVisual, which would stop it. With unlocks set, the lock is shown and then
  // opens.
  void PlayDisplayAnimation(float delay, bool unlocks);
  /// The points have arrived.
  void OnClaimAnimFinished();
  // Ends both tweens and restores the full scale. It also runs on disabling, so a row hidden while
  // growing doesn't come back small.
  void Stop();
  // Answers for the step now set, not for the mission as a whole, so the answer can change with
  // SetData.
  bool IsCollected() const { return Task().IsMissionRewardCollected(stepIndex); }
  Engine::Object& PhaseIcon() const;

 protected:
  void OnCreate() override;
  void OnDisable() override { Stop(); }

 private:
  Game::MissionTaskData& Task() const;
  int ShownAmount() const;
  void ShowAmount(double value);
  void UpdateState();
  void OnClicked();

  Engine::Ref<Engine::Image> background, taskImage, progressImage, phaseIconImage, collectIcon;
  Engine::Ref<Engine::Text> descriptionText, progressText, pointRewardAmount, collectAmount;
  Engine::Ref<Engine::Object> rewardContainer, collectContainer, collectedContainer;
  Engine::Ref<LockItem> lockItem;
  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::ParticleEmitter> collectParticle;
  Engine::SpriteRef defaultBgSprite = nullptr, collectableBgSprite = nullptr;
  std::vector<Engine::SpriteRef> phaseSprites;

  int taskIndex = 0, stepIndex = 0;
  // Two tweens, because the amount can fill while the row is still growing, and
  // PlayDisplayAnimation restarts only the second.
  Engine::Tween filling, displaying;
  BOOST_DESCRIBE_CLASS(MissionEventTaskUIItem, (), (), (),
                       (background, taskImage, progressImage, phaseIconImage, collectIcon, descriptionText,
                        progressText, pointRewardAmount, collectAmount, rewardContainer, collectContainer,
                        collectedContainer, lockItem, button, collectParticle, defaultBgSprite, collectableBgSprite,
                        phaseSprites))
};

/// A chest above the bar.
class MissionEventChestUIItem : public Engine::Component {
 public:
  // Raised by the claim button with the chest's index. The popup asks the manager once more before
  // it passes the collection on.
  Engine::Event<int> CollectClicked;
  // Particles need more than canPlayParticle: the chest must also have become ready since the last
  // call.
  void UpdateVisual(int chest, bool canPlayParticle);

 protected:
  void OnCreate() override;

 private:
  void OnChestClicked();

  Engine::Ref<Engine::Image> chestImage;
  Engine::Ref<CustomButton> button, claimButton;
  Engine::Ref<Engine::Text> pointText;
  Engine::Ref<Engine::Object> progressContainer, collectedContainer;
  Engine::Ref<Engine::ParticleEmitter> collectParticle;
  Engine::SpriteRef chestSpriteDefault = nullptr, chestSpriteCollected = nullptr;

  // Set by UpdateVisual, which therefore has to run before a click can name the right chest.
  int chestIndex = 0;
  BOOST_DESCRIBE_CLASS(MissionEventChestUIItem, (), (), (),
                       (chestImage, button, claimButton, pointText, progressContainer, collectedContainer,
                        collectParticle, chestSpriteDefault, chestSpriteCollected))
};

/// A day, or a step.
class MissionEventStepButton : public Engine::Component {
 public:
  Engine::Event<int> MissionEventStepButtonClicked;
  // Redraws the button and stores the step that later clicks will report. The popup calls it for
  // all buttons at each change, so the one selected before is drawn plain again.
  void UpdateVisual(int step, bool isSelected);

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Image> background;
  Engine::Ref<Engine::Text> number;
  Engine::Ref<LockItem> lockItem;
  Engine::Ref<CustomButton> button;
  Engine::SpriteRef defaultSprite = nullptr, selectedSprite = nullptr;

  int stepIndex = 0;
  BOOST_DESCRIBE_CLASS(MissionEventStepButton, (), (), (),
                       (background, number, lockItem, button, defaultSprite, selectedSprite))
};

}  // namespace UI
