#pragma once

#include <string_view>

namespace Game {

/// Begins a mail to the people behind the game. `from` says where the player asked for it.
void ShowContactUs(std::string_view from);

}  // namespace Game
