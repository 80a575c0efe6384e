#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
}

namespace UI {

class TimerWidget;

/// How long the multiplier still runs; folds up and goes when it ends.
class MultiplierBoosterTimerWidget : public Engine::Component {
 public:
  /// The time has folded up; the icon follows.
  Engine::Event<> OnTimerFinished;

  /// Shown while the multiplier runs.
  void Refresh();
  /// A flash, because it was given; the first time the time then grows out of the icon. Answered with whether it
  /// did.
  void PlayOpenAnimation(Engine::Completion<bool> shown);
  /// It runs no more.
  void Close();

 protected:
  void OnCreate() override;
  void OnEnable() override { SetUpTimer(); }
  void OnDisable() override;

 private:
  void SetUpTimer();
  void PlayCloseAnimation();

  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<Engine::Object> timer, icon, timerText, activatedText;
  Engine::Ease timerHideEase = Engine::Ease::InBack, iconHideEase = Engine::Ease::InBack;
  float timerHideDuration = 0.2f;

  /// Where it is also shown that it was given.
  Engine::Ref<Engine::ParticleEmitter> progressParticleAnimation;

  Engine::Vec2 timerSize;
  Engine::Tween closing, opening;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterTimerWidget, (), (), (),
                       (timerWidget, timer, icon, timerText, activatedText, timerHideEase, iconHideEase,
                        timerHideDuration, progressParticleAnimation))
};

}  // namespace UI
