#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/motion/ease.h"
#include "engine/motion/tween.h"

namespace Engine {
class ClipPlayer;
class Image;
}  // namespace Engine

namespace UI {

/// How icons fly to a counter: they pop up, drift aside, and then go straight. Lengths are world units, times
/// seconds; where two numbers stand for one, each icon gets its own between them.
struct CollectibleHudItemData {
  Engine::Vec2 ScaleTime{0.3f, 0.5f};
  Engine::Ease ScaleEase = Engine::Ease::OutCubic;
  Engine::Vec2 FirstMoveXPosition{-2, -1}, FirstMoveYPosition{-1, -0.5f};
  Engine::AnimationCurve FirstMoveYCurve = Engine::AnimationCurve::Line(0, 0, 1, 1);
  float FirstMoveSpeed = 5;
  Engine::Ease FirstMoveEase = Engine::Ease::OutSine;
  float SecondMoveSpeed = 5;
  Engine::Ease SecondMoveEase = Engine::Ease::InSine;
  BOOST_DESCRIBE_CLASS(CollectibleHudItemData, (),
                       (ScaleTime, ScaleEase, FirstMoveXPosition, FirstMoveYPosition, FirstMoveYCurve,
                        FirstMoveSpeed, FirstMoveEase, SecondMoveSpeed, SecondMoveEase),
                       (), ())
};

/// One icon on its way to a counter.
class CollectibleHudItem : public Engine::Component {
 public:
  /// `arrived` when it reaches the target, `ended` when its particles are gone too. Neither when it is stopped.
  void Play(const CollectibleHudItemData& data, Engine::Vec2 from, Engine::Vec2 to, float delay,
            std::function<void()> arrived, std::function<void()> ended);

 protected:
  void OnDisable() override { flight.Kill(); }

 private:
  Engine::Ref<Engine::Image> image;
  /// Plays "Play" meanwhile.
  Engine::Ref<Engine::ClipPlayer> animator;
  Engine::Tween flight;
  BOOST_DESCRIBE_CLASS(CollectibleHudItem, (), (), (), (image, animator))
};

}  // namespace UI
