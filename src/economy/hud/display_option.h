#pragma once

#include <cstdint>
#include <string>

#include "engine/data/named_enum.h"

namespace UI {

/// How a counter writes its amount: 1234567, "1.234.567", "1,234,567", "1.23M", 1234567.
NAMED_ENUM(DisplayOption, None = 0, Dot = 1, Comma = 2, Abbreviation = 3, Number = 4)

/// Commas are those of the player's language, as everywhere else; the rest is the same in every one.
std::string ToDifferentDisplayOption(std::int64_t amount, DisplayOption option);

}  // namespace UI
