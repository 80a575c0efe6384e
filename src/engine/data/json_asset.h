#pragma once

#include "engine/data/assets.h"
#include "engine/data/json.h"

namespace Engine {

/// What `ParseJson` gives, faster, for what one thread reads and throws away: all of it lies together in memory,
/// and what is changed or copied there stays until the last piece goes.
std::optional<Json> ParseJsonToRead(std::string_view text, std::string* error = nullptr);

/// Parses one of the game's own files, and gives its text too. Nothing, and a mistake that names the line, when it
/// is missing or broken.
std::optional<Json> ReadJsonAsset(const std::string& file, std::string& text, std::vector<Mistake>& mistakes);

}  // namespace Engine
