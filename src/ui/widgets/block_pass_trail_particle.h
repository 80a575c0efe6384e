#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
}

namespace UI {

/// Light that flies along a curve from one place to another: it dips, comes up beside its goal, and goes in.
class BlockPassTrailParticle : public Engine::Component {
 public:
  /// Places in the world. One flight at a time; `onComplete` comes once, shortly after the arrival.
  void PlayBlockPassTrailParticle(Engine::Vec2 from, Engine::Vec2 to, std::function<void()> onComplete = nullptr);
  bool IsPlaying() const { return flight.IsRunning(); }

 private:
  Engine::Ref<Engine::ParticleEmitter> blockPassTrailParticle;
  /// Units a second, and the seconds that a long flight takes at most.
  float speed = 1500, durationCap = 1;
  /// From where it goes in, seen from its goal: so far to the left and below.
  float xDistFromBar = 70, yDistFromBar = 0;
  /// How far above that it comes, and how far it dips at first.
  float yMiddleFromCenter = 100, yDownFromInit = 75;

  Engine::Tween flight;
  BOOST_DESCRIBE_CLASS(BlockPassTrailParticle, (), (), (),
                       (blockPassTrailParticle, speed, durationCap, xDistFromBar, yDistFromBar, yMiddleFromCenter,
                        yDownFromInit))
};

}  // namespace UI
