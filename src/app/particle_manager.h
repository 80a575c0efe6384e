#pragma once

#include "app/game_types.h"
#include "engine/core/geometry.h"

namespace Engine {
class Object;
}

namespace Game {

/// Effects by name. Each is a template under assets/ui/effects: `PlacementWrong` is "effects/placement_wrong".
NAMED_ENUM(ParticleEnums, None = 0, PlacementWrong = 2, PlacementAutoSeat = 3, SRETileBreak = 50)

/// Plays it once at that object's place in the world. It doesn't follow the object, and outlives it.
void PlayParticle(ParticleEnums particle, const Engine::Object& at, Engine::Vec3 offset = {}, float scale = 1);

}  // namespace Game
