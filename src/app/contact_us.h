#pragma once

#include <string_view>

namespace Game {

/// There is an address to write to; without one nobody should be offered to.
bool CanContactUs();
/// Begins a mail to the people behind the game. `from` says where the player asked for it.
void ShowContactUs(std::string_view from);

}  // namespace Game
