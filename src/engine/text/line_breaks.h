#pragma once

namespace Engine {

bool IsSpace(char32_t c);
/// Whether a line may end between two characters that follow each other.
bool MayBreakBetween(char32_t before, char32_t after);
/// Of those places, one that reads well. In Japanese: behind punctuation, or the hiragana at the end of a phrase.
bool EndsPhrase(char32_t before, char32_t after);

}  // namespace Engine
