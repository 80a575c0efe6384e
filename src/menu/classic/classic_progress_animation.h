#pragma once

#include "menu/classic/floating_button_progress_bar.h"
#include "menu/floating/floating_button_animations.h"

namespace UI {

/// One picture appears beside the button, waits a moment, and hops into it.
class FlyingItemAnimation : public CustomAnimationBase, public ISideSettable {
 public:
  void SetPicture(Engine::SpriteRef to);
  void Animate() override { AnimateWithParams({0}); }
  /// After so many seconds.
  void AnimateWithParams(const std::vector<float>& parameters) override;
  void Stop() override;
  void Reset() override;
  void SetSide(FloatingButtonSide to) override { side = to; }

 private:
  /// To so many units from the button's middle.
  Engine::Tween Hop(float to, float seconds);

  Engine::Ref<Engine::Image> item;
  Engine::Ref<Engine::ParticleEmitter> reachParticle;
  float startHorizontalDistance = 230, maxAnimHeightDistance = 110;
  FloatingButtonSide side = FloatingButtonSide::Left;
  Engine::Tween sequence;
  BOOST_DESCRIBE_CLASS(FlyingItemAnimation, (CustomAnimationBase), (), (),
                       (item, reachParticle, startHorizontalDistance, maxAnimHeightDistance))
};

/// What was earned hops into the button piece by piece, and its bar fills.
class ClassicProgressAnimation : public AFloatingButtonCustomAnimation {
 public:
  void PlayAnimation(Data data, std::function<void()> onComplete) override;
  void Stop() override;

 protected:
  void OnCreate() override;

 private:
  void OnItemArrived();

  /// More than these never fly.
  std::vector<Engine::Ref<FlyingItemAnimation>> progressAnimations;
  Engine::Ref<FloatingButtonDiffText> floatingButtonDiffText;
  /// Only where there is one.
  Engine::Ref<FloatingButtonProgressBar> progressBar;
  int progressAnimationAmount = 0;
  BOOST_DESCRIBE_CLASS(ClassicProgressAnimation, (AFloatingButtonCustomAnimation), (), (),
                       (progressAnimations, floatingButtonDiffText, progressBar))
};

}  // namespace UI
