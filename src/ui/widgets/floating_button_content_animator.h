#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

class CustomAnimationBase;

/// The badge on a button that has news.
class NotificationMarker : public Engine::Component {
 public:
  void SetState(bool isActive);
  /// Wiggles, if it is there.
  void Play();
  void Stop();

 protected:
  void OnDisable() override { Stop(); }

 private:
  /// Degrees to each side, seconds for each swing, and how many.
  float rotationAngle = 15, duration = 0.1f;
  int loopCount = 4;
  Engine::Tween wiggle;
  BOOST_DESCRIBE_CLASS(NotificationMarker, (), (), (), (rotationAngle, duration, loopCount))
};

/// Moves what is on a button of the menu every few seconds, so that it is noticed.
class FloatingButtonContentAnimator : public Engine::Component {
 public:
  static constexpr float DefaultAnimationDuration = 8;

  float LoopWaitDuration() const { return overrideDefaultDuration ? animationDuration : DefaultAnimationDuration; }
  /// Below 0: after the usual delay.
  void Play(float overrideDelay = -1);
  void Rewind();
  /// Once, now.
  void InstantPlay();
  void SetNotificationMarkerState(bool isActive);
  void UpdateAnimWithParams(const std::vector<float>& parameters);

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  Engine::Task<> Loop();

  Engine::Ref<NotificationMarker> notificationMarker;
  Engine::Ref<CustomAnimationBase> animation;
  float animationInitialDelay = 0.25f, animationDuration = DefaultAnimationDuration;
  bool overrideDefaultDuration = false;
  Engine::Routine loop;
  bool isPlaying = false;
  BOOST_DESCRIBE_CLASS(FloatingButtonContentAnimator, (), (), (),
                       (notificationMarker, animation, animationInitialDelay, animationDuration,
                        overrideDefaultDuration))
};

}  // namespace UI
