#pragma once

#include <string_view>

namespace Game {

/// Of this build, as stores and remote values name it.
constexpr std::string_view AppVersion = "1.0.0";
/// False for an empty text, and for one that is no version.
bool IsBuildOlderThan(std::string_view wanted);

}  // namespace Game
