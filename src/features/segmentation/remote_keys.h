#pragma once

#include <string>
#include <string_view>

namespace Game {

/// Takes over what was fetched last: the value `key`, which names others with commas between them, and then those.
/// False when it names none.
bool TakeOverRemoteValues(std::string_view key, const std::string& names);

}  // namespace Game
