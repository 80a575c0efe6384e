#pragma once

#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_parts.h"
#include "ui/widgets/custom_animation.h"

namespace Engine {
class ClipPlayer;
class ParticleEmitter;
}  // namespace Engine

// What the buttons at the sides of the home panel can play.

namespace UI {

/// A clip of the button's picture: a hop from time to time, or a gulp when something has arrived.
class FloatingButtonSpineIconAnimation : public AFloatingButtonCustomAnimation {
 public:
  void PlayAnimation(Data data, std::function<void()> onComplete) override;
  void Stop() override;

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::ClipPlayer> spineAnimation;
  std::string clip;
  bool isPlaying = false;
  BOOST_DESCRIBE_CLASS(FloatingButtonSpineIconAnimation, (AFloatingButtonCustomAnimation), (), (),
                       (spineAnimation, clip))
};

/// Small pictures fly into the button from the middle of the screen.
class FloatingButtonProgressParticleAnimation : public CustomAnimationBase, public ISideSettable {
 public:
  void SetPicture(Engine::SpriteRef to);
  void Animate() override { AnimateWithParams({1}); }
  /// How many of them.
  void AnimateWithParams(const std::vector<float>& parameters) override;
  void Stop() override;
  void Reset() override;
  void SetSide(FloatingButtonSide side) override;

 private:
  Engine::Ref<Engine::ParticleEmitter> itemParticle, reachParticle;
  /// Seconds between two of them, before they are speeded up.
  float durationOfSingleItem = 0.6f;
  Engine::Tween sequence;
  BOOST_DESCRIBE_CLASS(FloatingButtonProgressParticleAnimation, (CustomAnimationBase), (), (),
                       (itemParticle, reachParticle, durationOfSingleItem))
};

/// "+2" rises beside the button.
class FloatingButtonDiffText : public Engine::Component, public ISideSettable {
 public:
  /// Golden where there is a multiplier and the last level was played with it.
  void UpdateDiffText(int diffAmount, bool hasMultiplier);
  void SetSide(FloatingButtonSide side) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void Rest();

  Engine::Ref<Engine::Text> diffText;
  /// Styles.
  std::string defaultDiffVisualContent = "Reward", multipliedDiffVisualContent = "Golden";
  Engine::Ref<Engine::ParticleEmitter> diffText2xParticle;
  Engine::Ease animateEase = Engine::Ease::OutSine;
  Engine::Vec3 cachedDiffPos;
  Engine::Tween diffAnimSequence;
  BOOST_DESCRIBE_CLASS(FloatingButtonDiffText, (), (), (),
                       (diffText, defaultDiffVisualContent, multipliedDiffVisualContent, diffText2xParticle,
                        animateEase))
};

/// A card with "x3" slides out of the button for a while.
class FloatingButtonMultiplierAnimation : public Engine::Component, public ISideSettable {
 public:
  void AnimateMultiplier(int multiplier);
  void SetSide(FloatingButtonSide side) override;
  void ApplyTheme(const FloatingButtonThemeEntry& theme);

 protected:
  void OnDisable() override;

 private:
  /// Hidden behind the button.
  void Rest();

  Engine::Ref<Engine::Image> card;
  Engine::Ref<Engine::Text> multiplierText;
  float finalPositionX = 110, showAnimationDuration = 0.35f, hideAnimationDuration = 0.3f,
        delayBetweenAnimations = 1.5f;
  Engine::Ease showAnimationEase = Engine::Ease::OutBack, hideAnimationEase = Engine::Ease::InBack;
  float finalPositionWithSide = 0;
  Engine::Tween moveXAnimation;
  BOOST_DESCRIBE_CLASS(FloatingButtonMultiplierAnimation, (), (), (),
                       (card, multiplierText, finalPositionX, showAnimationDuration, hideAnimationDuration,
                        delayBetweenAnimations, showAnimationEase, hideAnimationEase))
};

/// What was earned flies in, and the picture answers.
class FloatingButtonProgressAnimation : public AFloatingButtonCustomAnimation {
 public:
  void PlayAnimation(Data data, std::function<void()> onComplete) override;
  void Stop() override;

 protected:
  void OnCreate() override;

 private:
  void OnParticleAnimationComplete();

  Engine::Ref<FloatingButtonProgressParticleAnimation> progressParticleAnimation;
  Engine::Ref<AFloatingButtonCustomAnimation> iconAnimation;
  Engine::Ref<FloatingButtonDiffText> diffText;
  /// Only where there are such cards.
  Engine::Ref<FloatingButtonMultiplierAnimation> multiplierAnimation;
  BOOST_DESCRIBE_CLASS(FloatingButtonProgressAnimation, (AFloatingButtonCustomAnimation), (), (),
                       (progressParticleAnimation, iconAnimation, diffText, multiplierAnimation))
};

}  // namespace UI
