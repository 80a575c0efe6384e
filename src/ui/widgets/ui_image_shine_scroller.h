#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/motion/tween.h"

namespace UI {

/// Sends a picture of light across whatever it lies in, again and again. Something above it must cut it off.
class UIImageShineScroller : public Engine::Component {
 public:
  void StartScrolling();
  /// Back to where it was built.
  void Reset();

 protected:
  void OnEnable() override { StartScrolling(); }
  void OnDisable() override { Reset(); }

 private:
  float scrollDuration = 1, restartInterval = 2;
  /// Else it goes from one edge of its parent to the other.
  bool overrideStartEndPosition = false;
  Engine::Vec2 startPosition, endPosition;
  bool isDelayedStart = false;
  float delayStartDuration = 0;
  /// Comes out of nothing on its way.
  bool isFadeInOut = false;
  float fadeMax = 1;
  Engine::AnimationCurve fadeCurve = Engine::AnimationCurve::Line(0, 0, 1, 1);
  /// Grows on its way.
  bool isScaleInOut = false;
  float minWidthMultiplier = 0.5f, maxWidthMultiplier = 1.5f;
  Engine::AnimationCurve scaleCurve = Engine::AnimationCurve::Level(1);

  Engine::Vec2 restPosition, restSize;
  Engine::Tween sweeps;
  BOOST_DESCRIBE_CLASS(UIImageShineScroller, (), (), (),
                       (scrollDuration, restartInterval, overrideStartEndPosition, startPosition, endPosition,
                        isDelayedStart, delayStartDuration, isFadeInOut, fadeMax, fadeCurve, isScaleInOut,
                        minWidthMultiplier, maxWidthMultiplier, scaleCurve))
};

}  // namespace UI
