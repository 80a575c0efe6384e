#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/signal.h"

namespace Engine {

/// The language or its texts changed: whoever shows a text asks for it again.
struct LocalizationUpdated : Signal<> {};

struct LanguageInfo {
  std::string code;                      // "en", "pt-BR"
  std::string name;                      // in that language
  std::vector<std::string> alsoKnownAs;  // what devices call it
  std::string font;                      // in assets/fonts, for letters that the main one lacks
  bool rightToLeft = false;
  std::string thousands = ",", decimal = ".";
};

/// Names and values for `{[NAME]}` and `{0}` in a text. What is put in is never looked at again.
using TextParameters = std::vector<std::pair<std::string_view, std::string>>;

// Texts stand in assets/texts/en.json and in the files of assets/texts/en, one for each feature; so for every
// language.

/// The text behind a term in the player's language, else in English, else the term itself.
/// `Localise("PreLevel/Title", {{"LVL", "12"}})`; `Localise("Store/Left", {{"0", "3"}})`.
std::string Localise(std::string_view term, const TextParameters& parameters = {});
bool HasTerm(std::string_view term);
/// The look of a term's letters in this language, from the texts under "Style/"; empty when there is none.
std::string LocalisedStyle(std::string_view style);

/// Puts the values into any text; the global ones count where `parameters` doesn't name them.
std::string FillParameters(std::string_view text, const TextParameters& parameters = {});
/// A value for `{[NAME]}` in every text.
void SetGlobalParameter(std::string_view name, std::string_view value);

/// Those of assets/texts/languages.json whose texts are there.
const std::vector<LanguageInfo>& Languages();
const LanguageInfo& Language();
/// By code or name; false when the game doesn't speak it. Tells `LocalizationUpdated`.
bool SetLanguage(std::string_view codeOrName);
/// The code of the language that suits the device best; the device's own, such as "de_AT.UTF-8", when none is
/// given.
std::string SupportedLanguage(std::string_view device = {});
/// Reads the texts again.
void ReloadTexts();

}  // namespace Engine
