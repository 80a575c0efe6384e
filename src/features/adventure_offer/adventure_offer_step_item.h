#pragma once

#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"
#include "features/adventure_offer/adventure_offer_data.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class LockItem;

enum class AdventureOfferStepState { Progress = 0, CollectableButLocked = 1, Collectable = 2, Collected = 3 };

/// A row of the pass: so many levels, so many coins.
class AdventureOfferStepItem : public Engine::Component {
 public:
  /// Its coins are the player's, and want to be seen.
  Engine::Event<AdventureOfferStepItem*> Collected;

  /// What was won since the player last looked is filled before their eyes; a lock may spring open first.
  void UpdateVisual(const Game::AdventureOfferMissionData& to, bool shouldPlayUnlockAnimation);
  /// The pass was bought while it is seen, or somewhere else in the list.
  void PlayUnlockAnimation();
  void SetUnlocked();
  int RewardGold() const { return step.rewardGold; }
  Engine::Object& RewardPlace() const;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  AdventureOfferStepState State(int wins) const;
  void ShowProgress(double wins);
  void UpdateState(AdventureOfferStepState to);
  void Fill(int before);
  void OnButtonClicked();
  void Explain() const;

  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::Image> backgroundImage, progressBarImage, rewardImage;
  Engine::SpriteRef backgroundDefaultSprite = nullptr, backgroundCollectableSprite = nullptr;
  Engine::Ref<Engine::Object> collectButtonContainer, withoutPassLook, collectedContainer;
  Engine::Ref<Engine::Text> collectText, numberText, levelTargetText, progressText, rewardGoldText;
  Engine::Ref<Engine::ParticleEmitter> collectUIParticle;
  Engine::Ref<LockItem> lockItem;
  Engine::Vec2 lockAlone, lockOnButton;

  Game::AdventureOfferMissionData step;
  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(AdventureOfferStepItem, (), (), (),
                       (button, backgroundImage, progressBarImage, rewardImage, backgroundDefaultSprite,
                        backgroundCollectableSprite, collectButtonContainer, withoutPassLook, collectedContainer,
                        collectText, numberText, levelTargetText, progressText, rewardGoldText, collectUIParticle,
                        lockItem, lockAlone, lockOnButton))
};

}  // namespace UI
