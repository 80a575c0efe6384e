#include "level/core/emotion_particle.h"

#include "app/particle_manager.h"
#include "engine/core/object.h"

namespace Game {
namespace {

/// A particle is drawn for somebody of this size.
constexpr float DrawnFor = 0.90909094f;

}  // namespace

float PlayEmotionParticle(SpecialBehaviour behaviour, Engine::Object& character, float scale) {
  if (behaviour == SpecialBehaviour::Idle || behaviour == SpecialBehaviour::Empty) return 0;
  const float low = behaviour == SpecialBehaviour::Puke ? -0.3f : 0;
  return PlayParticle(Engine::NameOf(behaviour), character, {0, low, 0}, scale / DrawnFor);
}

}  // namespace Game
