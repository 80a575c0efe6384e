#pragma once

#include <string_view>

#include "app/game_types.h"
#include "engine/core/geometry.h"

namespace Engine {
class Object;
}

namespace Game {

/// Effects by name. Each is a template under assets/ui/effects: `PlacementWrong` is "effects/placement_wrong".
NAMED_ENUM(ParticleEnums, None = 0, PlacementWrong = 2, PlacementAutoSeat = 3, SRETileBreak = 50)

/// Plays it once at that object's place in the world, and on its layer. It doesn't follow the object, and outlives
/// it. Gives the seconds that it lasts; 0 when there is no such effect.
float PlayParticle(std::string_view particle, const Engine::Object& at, Engine::Vec3 offset = {}, float scale = 1);
inline float PlayParticle(ParticleEnums particle, const Engine::Object& at, Engine::Vec3 offset = {},
                          float scale = 1) {
  return PlayParticle(Engine::NameOf(particle), at, offset, scale);
}

/// Ends all of them at once, since what they belonged to is gone.
void EndParticles();

}  // namespace Game
