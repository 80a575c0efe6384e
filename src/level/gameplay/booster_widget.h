#pragma once

#include "economy/booster_config.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Canvas;
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;

NAMED_ENUM(BoosterWidgetClickedStatus, None = 0, Locked = 1, Closed = 2, Clicked = 3)

/// The hops with which a booster asks to be noticed.
struct BoosterBounce {
  Engine::Vec2 landSizeVector{1.08f, 0.92f}, jumpSizeVector{0.92f, 1.08f};
  float landDuration = 0.2f, jumpDistance = 30, jumpDuration = 0.3f;
  Engine::Vec2 secondLandSizeVector{1.04f, 0.96f}, secondJumpSizeVector{0.96f, 1.04f};
  float secondLandDuration = 0.18f, secondJumpDistance = 18, secondJumpDuration = 0.24f;
  Engine::Vec2 thirdLandSizeVector{1.03f, 0.97f};
  float thirdLandDuration = 0.16f;
  BOOST_DESCRIBE_CLASS(BoosterBounce, (),
                       (landSizeVector, jumpSizeVector, landDuration, jumpDistance, jumpDuration,
                        secondLandSizeVector, secondJumpSizeVector, secondLandDuration, secondJumpDistance,
                        secondJumpDuration, thirdLandSizeVector, thirdLandDuration),
                       (), ())
};

/// The button of one booster inside a level: locked, with how many the player has, or with a cross while it waits
/// for its target.
class BoosterWidget : public Engine::Component {
 public:
  /// Wanted, by a button that stands there in parts of the screen.
  Engine::Event<Game::BoosterType, Engine::Vec2> OnBoosterClicked;
  Engine::Event<Game::BoosterType> OnBoosterCanceled;

  Game::BoosterType Booster() const { return booster; }
  bool IsLocked() const { return isLocked; }
  BoosterWidgetClickedStatus Status() const { return status; }
  void SetBoosterSpecs(const Game::BoosterSpecs& to) { specs = to; }
  void SetAmount(int to);
  /// As much as the player has now.
  void RefreshAmount();
  /// After a new level has begun.
  void Show();

  void PlayIdleAnims();
  /// Now, or when it has landed.
  void StopIdleAnims(bool isInstant);
  bool IsIdleAnimPlaying() const { return bounce.IsRunning(); }

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void SetStatus(BoosterWidgetClickedStatus to);
  void ShowUnlockCondition();
  void OnClicked();

  void OnPrepared(Game::BoosterType type);
  void OnDisposed(Game::BoosterType type);
  void OnBought(Game::BoosterType type);
  void OnTutorialStarted(Game::BoosterType type);
  void OnTutorialFinished() { SetTutorialLook(false); }
  void SetTutorialLook(bool on);

  Engine::Sequence MakeBounce();

  Game::BoosterType booster = Game::BoosterType::None;
  /// Lifts it over the dark of its tutorial.
  Engine::Ref<Engine::Canvas> canvas;
  Engine::Ref<CustomButton> boosterButton;
  Engine::SpriteRef inactiveBgSprite = nullptr, activeBgSprite = nullptr;
  Engine::Ref<Engine::Image> bgImage, boosterIcon, closeIcon;
  Engine::Ref<Engine::Object> lockedContainer, unlockedContainer, amountBackground, plus, infinityGo;
  Engine::Ref<Engine::Text> unlockConditionText, amountText;
  Engine::Ref<Engine::ParticleEmitter> glowParticle;
  BoosterBounce idle;

  BoosterWidgetClickedStatus status = BoosterWidgetClickedStatus::None;
  Game::BoosterSpecs specs;
  int amount = 0;
  bool isLocked = false, isStopRequested = false;
  Engine::Vec3 initialLocalPos;
  Engine::Tween bounce;
  BOOST_DESCRIBE_CLASS(BoosterWidget, (), (), (),
                       (booster, canvas, boosterButton, inactiveBgSprite, activeBgSprite, bgImage, boosterIcon,
                        closeIcon, lockedContainer, unlockedContainer, amountBackground, plus, infinityGo,
                        unlockConditionText, amountText, glowParticle, idle))
};

}  // namespace UI
