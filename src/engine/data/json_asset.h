#pragma once

#include "engine/data/assets.h"
#include "engine/data/json.h"

namespace Engine {

/// Parses one of the game's own files, and gives its text too. Nothing, and a mistake that names the line, when it
/// is missing or broken.
std::optional<Json> ReadJsonAsset(const std::string& file, std::string& text, std::vector<Mistake>& mistakes);

}  // namespace Engine
