#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace Game {
class LevelBase;
}

namespace UI {

/// On the board; none in the menu.
Game::LevelBase* CurrentLevel();

/// Characters are numbers that travel as text. Nothing for a text that is none, which is logged.
std::optional<int> ParseCharacterId(std::string_view text);

/// Where a place on the board is seen, in the world of the screens.
Engine::Vec2 LevelToScreen(Engine::Vec2 place);

/// A clue as its level brings it, in the player's language or else in English. Names are placeholders: {0}, or
/// {0:Зиной} where the sentence needs a form of theirs; names drawn by lot have none.
std::string QuestionText(const std::string& levelId, int questionIndex);

}  // namespace UI
