#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

class TimerWidget;

/// How long the multiplier still runs; folds up and goes when it ends.
class MultiplierBoosterTimerWidget : public Engine::Component {
 public:
  /// The time has folded up; the icon follows.
  Engine::Event<> OnTimerFinished;

  /// Shown while the multiplier runs.
  void Refresh();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void SetUpTimer();
  void PlayCloseAnimation();

  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<Engine::Object> timer, icon, timerText, activatedText;
  Engine::Ease timerHideEase = Engine::Ease::InBack, iconHideEase = Engine::Ease::InBack;
  float timerHideDuration = 0.2f;

  Engine::Vec2 timerSize;
  Engine::Tween closing;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterTimerWidget, (), (), (),
                       (timerWidget, timer, icon, timerText, activatedText, timerHideEase, iconHideEase,
                        timerHideDuration))
};

}  // namespace UI
