#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace UI {

/// Something that crosses a background again and again: a cloud, a bird, a balloon.
struct ParallaxItemConfigs {
  Engine::Ref<Engine::Object> rectTransform;
  bool isHorizontal = true;
  /// How far it goes beyond the background's edge before it comes again from the other side.
  float extraMoveOffset = 0;
  /// Units a second; below 0 to the left or down.
  float speed = 0;
  /// Each pass draws its own, from the least to the most.
  bool hasRandomSpeedEachTurn = false;
  float minSpeed = 0, maxSpeed = 0;
  /// How far from its line a pass may lie.
  float oppositeDirectionPosRandomizer = 0;
  BOOST_DESCRIBE_CLASS(ParallaxItemConfigs, (),
                       (rectTransform, isHorizontal, extraMoveOffset, speed, hasRandomSpeedEachTurn, minSpeed,
                        maxSpeed, oppositeDirectionPosRandomizer),
                       (), ())
};

class ParallaxController : public Engine::Component {
 protected:
  void OnStart() override;

 private:
  struct Pass {
    float line = 0, speed = 0;
  };

  void OnUpdate() override;
  Pass NextPass(const ParallaxItemConfigs& item, float line) const;

  Engine::Ref<Engine::Object> backgroundRT;
  std::vector<ParallaxItemConfigs> parallaxItemsConfigsList;

  /// For each item: the line that it was built on, and how it goes now.
  std::vector<float> lines;
  std::vector<Pass> passes;
  BOOST_DESCRIBE_CLASS(ParallaxController, (), (), (), (backgroundRT, parallaxItemsConfigsList))
};

}  // namespace UI
