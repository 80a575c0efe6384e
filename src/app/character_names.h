#pragma once

#include <string>
#include <vector>

namespace Game {

/// First names for the people of a level in the player's language, more than any level needs.
const std::vector<std::string>& CharacterNames(bool women);

}  // namespace Game
