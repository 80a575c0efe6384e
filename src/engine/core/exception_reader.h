#pragma once

#include <functional>
#include <string>

namespace Engine {

/// Hears of every exception that was caught at the border of the game's code: where, and what it said. From the
/// thread on which it was thrown.
inline std::function<void(const std::string& place, const std::string& what)> ExceptionReader;

}  // namespace Engine
