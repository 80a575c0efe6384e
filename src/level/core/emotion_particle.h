#pragma once

#include "level/core/level_export.h"

namespace Engine {
class Object;
}

namespace Game {

/// Shows what somebody feels, in the air above them. Gives the seconds that it lasts; 0 when there is nothing.
float PlayEmotionParticle(SpecialBehaviour behaviour, Engine::Object& character, float scale);

}  // namespace Game
