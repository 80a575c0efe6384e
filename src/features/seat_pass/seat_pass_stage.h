#pragma once

#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "features/seat_pass/seat_pass_event_data.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class CustomButtonWithText;

/// What one side of a stage gives.
class SeatPassRewardItem : public Engine::Component {
 public:
  void Initialize(int stage, Engine::Object& layer);
  void Refresh();
  /// As it was before its stage was reached.
  void ShowUnreached();
  /// Its lock springs open; the golden pass is new.
  void PlayUnlock();

 protected:
  void OnCreate() override;

 private:
  const Game::SeatPassItemData& Item() const;
  void OnClaimClicked();
  void OnClicked();
  void ShowContents();

  bool isPremium = false;
  Engine::Ref<CustomButton> button;
  Engine::Ref<CustomButtonWithText> claimButton;
  Engine::Ref<Engine::Image> picture;
  Engine::Ref<Engine::Text> amount;
  Engine::Ref<Engine::Object> checker, lockGo;
  /// With the golden frame come more lives.
  Engine::Ref<Engine::Object> lives;
  Engine::Ref<Engine::ParticleEmitter> unlockParticle;

  int stageIndex = 0;
  Engine::Ref<Engine::Object> rewardsLayer;
  Engine::Tween shake;
  BOOST_DESCRIBE_CLASS(SeatPassRewardItem, (), (), (),
                       (isPremium, button, claimButton, picture, amount, checker, lockGo, lives, unlockParticle))
};

/// A rung of the ladder, and the way to it from the one before.
class SeatPassStage : public Engine::Component {
 public:
  void Initialize(int stage, Engine::Object& layer);
  void Refresh();
  void ShowUnreached();
  /// The way to it fills, and then it lights up.
  void PlayComplete(float delay, float seconds);
  SeatPassRewardItem& Free() const { return *freeItem; }
  SeatPassRewardItem& Premium() const { return *premiumItem; }
  /// Where its number stands, in the world.
  Engine::Vec2 NumberPlace() const;

 protected:
  void OnDisable() override { filling.Kill(); }

 private:
  void SetCompleteStatus(bool to);
  void SetFill(float to);

  Engine::Ref<SeatPassRewardItem> freeItem, premiumItem;
  Engine::Ref<Engine::Image> stageImage;
  Engine::Ref<Engine::Object> way, fill;
  Engine::Ref<Engine::Text> stageText;
  Engine::Ref<Engine::ParticleEmitter> completeParticle;

  int stageIndex = 0;
  Engine::Tween filling;
  BOOST_DESCRIBE_CLASS(SeatPassStage, (), (), (),
                       (freeItem, premiumItem, stageImage, way, fill, stageText, completeParticle))
};

/// Below the last stage: keys go on to find coins.
class SeatPassBonusBank : public Engine::Component {
 public:
  void UpdateView();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> claimButton;
  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> rewardAmountText, progressText, explanationText;
  Engine::Ref<Engine::Object> progress, lockIconGo;
  BOOST_DESCRIBE_CLASS(SeatPassBonusBank, (), (), (),
                       (claimButton, fillImage, rewardAmountText, progressText, explanationText, progress,
                        lockIconGo))
};

}  // namespace UI
