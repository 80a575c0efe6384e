#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// Lets a band of light cross the image beside it from time to time. `Shine` does it without a rest.
class ShinyEffectAnimator : public Engine::Component {
 public:
  void Play(bool forceRestart = false);
  void Stop();
  bool IsPlaying() const { return sweeps.IsRunning(); }

 protected:
  void OnEnable() override;
  void OnDisable() override { Stop(); }

 private:
  bool playOnEnable = true, loop = true;
  /// Seconds before the first crossing, for each of them, and between two.
  float delay = 1, duration = 1.5f, loopDelay = 2;

  Engine::Tween sweeps;
  BOOST_DESCRIBE_CLASS(ShinyEffectAnimator, (), (), (), (playOnEnable, loop, delay, duration, loopDelay))
};

}  // namespace UI
