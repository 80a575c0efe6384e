#pragma once

#include <string>
#include <vector>

#include "engine/graphics/sprite.h"

namespace Game {

/// The people who are to be seated in a level, in its own order; none while it isn't on the device.
std::vector<Engine::SpriteRef> GuestsOf(const std::string& levelId);
/// Draws the scene and everybody in it in the background, so that the level stands at once.
void PreloadLevelPictures(const std::string& levelId);

}  // namespace Game
