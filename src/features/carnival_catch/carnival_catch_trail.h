#pragma once

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
}

namespace Game {

/// Sparks that fly from one thing to another in an arc, and carry its worth along.
class CarnivalCatchTrail : public Engine::Component {
 public:
  /// Complete when they arrive. They go over `middle`, if one is given.
  Engine::Tween Fly(Engine::Vec3 from, Engine::Vec3 to, float seconds, std::optional<Engine::Vec3> middle = {});
  void Stop();

 private:
  float arcHeight = 2;
  Engine::Ref<Engine::ParticleEmitter> trailParticleSystem;
  Engine::Tween movementTween;
  BOOST_DESCRIBE_CLASS(CarnivalCatchTrail, (), (), (), (arcHeight, trailParticleSystem))
};

}  // namespace Game
