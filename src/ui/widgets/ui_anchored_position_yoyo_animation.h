#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/object.h"
#include "engine/motion/ease.h"

namespace UI {

/// Moves its object back and forth between two places, for arrows that point at something.
class UIAnchoredPositionYoyoAnimation : public Engine::Component {
 public:
  bool isActive = true;

  void SetEnds(Engine::Vec2 start, Engine::Vec2 stop);
  void MoveEnds(Engine::Vec2 by) { SetEnds(startAnchoredPosition + by, stopAnchoredPosition + by); }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnUpdate() override;
  void Place();

  /// The ends count from where the object is when it is switched on.
  bool isRelative = false;
  Engine::Vec2 startAnchoredPosition, stopAnchoredPosition;
  /// Ways a second.
  float speed = 1;
  Engine::AnimationCurve ease = Engine::AnimationCurve::EaseInOut(0, 0, 1, 1);

  Engine::Vec2 initialAnchoredPosition;
  float timer = 0, direction = 1;
  BOOST_DESCRIBE_CLASS(UIAnchoredPositionYoyoAnimation, (), (isActive), (),
                       (isRelative, startAnchoredPosition, stopAnchoredPosition, speed, ease))
};

}  // namespace UI
