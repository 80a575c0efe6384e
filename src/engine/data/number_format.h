#pragma once

#include <cstdint>
#include <string>

namespace Engine {

// Numbers for people, in the player's language.

/// "12,500"
std::string WithThousands(std::int64_t value);
/// "950", "12.5K", "3M": at most three digits and one decimal, cut, never rounded up.
std::string ShortAmount(std::int64_t value);
/// "4.99"
std::string WithDecimals(double value, int decimals);

}  // namespace Engine
