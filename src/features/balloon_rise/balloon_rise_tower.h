#pragma once

#include <string>
#include <vector>

#include "engine/core/object.h"
#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class ClipPlayer;
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class CustomButtonWithText;
class ProfileFrame;

/// One storey: the bar of its levels, and the balcony below it with the chest of the storey before. It remembers
/// what it showed last, so that it can move to what is saved now.
class BalloonRisePopupStageItem : public Engine::Component {
 public:
  /// What comes out of the chest flies over the layer.
  void Initialize(int stage, Engine::Object& layer);
  void UpdateViewInstantly();
  /// The bar moves to what was reached, all the way when the storey was passed.
  void PlayFill(bool passed, float seconds);
  /// The balloon arrives at the balcony.
  void PlayStageComplete();
  /// … and leaves it.
  void PlayLeave();
  void SetChestInteractable(bool to);
  /// Its chest was reached and waits.
  bool IsClaimable() const;

 protected:
  void OnCreate() override;
  void OnDisable() override { Stop(); }

 private:
  void Stop();
  void ShowBar(float share);
  void ShowChest();
  void SetWide(bool to, float seconds);
  bool HasChest() const { return stageIndex > 0; }
  void OnClaimClicked();
  void OnChestClicked();

  Engine::Ref<Engine::Image> storey, bar, fill;
  Engine::Ref<Engine::Object> roof, marks, balcony, node, indicator;
  Engine::Ref<Engine::Text> checkPointText, currentProgressText;
  Engine::Ref<Engine::ClipPlayer> chest, flag;
  Engine::Ref<CustomButton> rewardChestButton;
  Engine::Ref<CustomButtonWithText> claimButton;
  Engine::Ref<Engine::ParticleEmitter> stageCompleteParticle;
  Engine::Template markTemplate;
  std::vector<Engine::SpriteRef> storeySprites;
  std::vector<std::string> chestSkins;
  std::string topChestSkin;
  /// By so much the balcony grows where the balloon is.
  float balconyWidthMultiplier = 1.26f;

  int stageIndex = 0, levelCount = 0, shownProgress = 0;
  float balconyWidth = 0;
  Engine::Ref<Engine::Object> rewardsLayer;
  std::vector<Engine::Tween> running;
  BOOST_DESCRIBE_CLASS(BalloonRisePopupStageItem, (), (), (),
                       (storey, bar, fill, roof, marks, balcony, node, indicator, checkPointText,
                        currentProgressText, chest, flag, rewardChestButton, claimButton, stageCompleteParticle,
                        markTemplate, storeySprites, chestSkins, topChestSkin, balconyWidthMultiplier))
};

/// The player in a seat under balloons.
class BalloonRisePopupPlayerItem : public Engine::Component {
 public:
  /// Storeys are so high.
  void Initialize(float height);
  void UpdateViewInstantly();
  /// Gives how long it takes: up through the stage, up to the last win, or down with a bang. 0 when nothing
  /// changed.
  float PlayProgress(int stage, bool passed);
  /// The balloons fill, and it takes off.
  float PlayJoin();

 protected:
  void OnCreate() override;
  void OnDisable() override { Stop(); }

 private:
  void Stop();
  float HeightOf(int stage, int progress) const;
  void RiseTo(float height, float seconds);
  void Sink(float seconds);
  void PlayIdle();
  void PlayIdleAfter(float seconds);

  Engine::Ref<Engine::ClipPlayer> figure;
  Engine::Ref<Engine::Object> seat, shadow;
  Engine::Ref<Engine::ParticleEmitter> popParticle;
  Engine::Template frameTemplate;
  Engine::Vec2 framePlace{0, -170};
  float frameScale = 0.5f;
  /// Where it stands before the first level; how much lower it hangs under a level than its mark.
  float groundHeight = 200, moveOffset = -0.4f;

  float stageHeight = 400;
  int shownStage = 0, shownProgress = 0;
  Engine::Ref<ProfileFrame> profileFrame;
  std::vector<Engine::Tween> running;
  BOOST_DESCRIBE_CLASS(BalloonRisePopupPlayerItem, (), (), (),
                       (figure, seat, shadow, popParticle, frameTemplate, framePlace, frameScale, groundHeight,
                        moveOffset))
};

}  // namespace UI
