#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Engine {

// Texts are UTF-8. A character is what a reader takes for one: a letter with its accents, a flag, an emoji of
// several parts. Broken bytes count as one character each.

/// The code point at `at`, which moves behind it. U+FFFD for broken bytes.
char32_t TakeCodePoint(std::string_view text, std::size_t& at);
void AppendCodePoint(std::string& text, char32_t c);

/// Where the character at `at` ends.
std::size_t NextCharacter(std::string_view text, std::size_t at);
/// Where the character before `at` begins.
std::size_t PreviousCharacter(std::string_view text, std::size_t at);
std::size_t CountCharacters(std::string_view text);
/// Its length where others limit it, in pieces of 16 bits: most emoji take two or more, a vowel sign one.
std::size_t CountUnits(std::string_view text);
/// At most this many, none of them cut.
std::string_view FirstCharacters(std::string_view text, std::size_t count);

/// As the language writes capitals: "tr" has a dotted one.
std::string ToUpper(std::string_view text, std::string_view language = "en");

}  // namespace Engine
