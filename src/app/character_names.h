#pragma once

#include <string>
#include <vector>

namespace Engine {
class Text;
}

namespace Game {

/// First names for the people of a level in the player's language, more than any level needs.
const std::vector<std::string>& CharacterNames(bool women);

/// As the player's language writes the name: "Зола" for "Zola". One that it doesn't know stays as it is.
std::string TranslatedName(const std::string& name);
/// On a label, which follows the language.
void ShowName(Engine::Text& label, const std::string& name);

}  // namespace Game
