/*
 * Finds the text behind a term in the chosen language, then in English, and fills values into it.
 * One object, made at the first call, holds the languages, the texts of the chosen one, the
 * English texts and the global values. `Read` loads languages and texts from files and leaves the
 * global values alone; `Choose` swaps only the texts of the chosen language. `SetLanguage` and
 * `ReloadTexts` send `LocalizationUpdated` after the change, so that listeners already get the new
 * texts.
 */
#include "engine/data/localisation.h"

#include <boost/json/value.hpp>
#include <boost/unordered/unordered_flat_map.hpp>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <unordered_set>

#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/data/json_asset.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"

namespace Engine {

BOOST_DESCRIBE_STRUCT(LanguageInfo, (), (code, name, alsoKnownAs, font, rightToLeft, thousands, decimal))
RECORD(LanguageInfo)

namespace {

/// The texts of one language, where they were read.
struct Terms {
  // Owns the letters that `texts` points into. A growing list moves the outer values only; their
  // members stay where they are.
  std::vector<Json> files;
  boost::unordered_flat_map<std::string_view, std::string_view> texts;
};

Terms ReadTerms(const std::string& code) {
  const std::string name = "texts/" + code;
  std::vector<std::string> files = AssetNames(name, ".json");
  // Put in front, and `emplace` below keeps the first text of a term, so the file en.json wins
  // over the files of the folder en.
  if (HasAsset(name + ".json")) files.insert(files.begin(), name);
  Terms terms;
  for (const std::string& file : files) {
    std::string error = "line 1: the file can't be read";
    const auto text = ReadAsset(file + ".json");
    std::optional<Json> json = text ? ParseJsonToRead(*text, &error) : std::nullopt;
    if (!json || !json->is_object()) {
      Log::Error("assets/" + file + ".json: " + error);
      continue;
    }
    for (const auto& member : terms.files.emplace_back(std::move(*json)).get_object())
      if (const auto* translated = member.value().if_string()) terms.texts.emplace(member.key(), *translated);
  }
  return terms;
}

/// The codes of languages that have a file or a folder in assets/texts.
std::set<std::string> Translated() {
  std::set<std::string> codes;
  // Without the folder the loop finds nothing, and `Read` falls back to English. The file en.json
  // and the folder en both give "en".
  std::error_code ignored;
  for (const auto& entry : std::filesystem::directory_iterator(AssetPath("texts"), ignored))
    codes.insert(entry.path().stem());
  return codes;
}

class Texts {
 public:
  static Texts& Get() {
    static auto* texts = new Texts;
    return *texts;
  }

  void Read() {
    languages.clear();
    const auto text = ReadAsset("texts/languages.json");
    std::string error = "the file can't be read";
    if (!text || !FromJsonText(*text, languages, &error)) Log::Error("assets/texts/languages.json: " + error);
    std::erase_if(languages, [known = Translated()](const LanguageInfo& l) { return !known.contains(l.code); });
    // The list must hold something, since `Choose` falls back to its first entry and `Language`
    // reads it unchecked.
    if (languages.empty()) languages = {{"en", "English"}};
    english = ReadTerms("en");
    // Lets terms that are still missing be warned of again.
    missing.clear();
    Choose(current);
  }

  /// The first language that is English, whatever was asked for, when there is no such.
  void Choose(std::size_t index) {
    current = index < languages.size() ? index : 0;
    // English needs no second copy, as `Find` goes on to `english`. What `Find` gave out of the
    // old `own` is dead after this.
    own = Language().code == "en" ? Terms() : ReadTerms(Language().code);
  }

  const LanguageInfo& Language() const { return languages[current]; }
  const std::vector<LanguageInfo>& Languages() const { return languages; }

  const std::string_view* Find(std::string_view term) const {
    for (const Terms* terms : {&own, &english})
      if (const auto found = terms->texts.find(term); found != terms->texts.end()) return &found->second;
    return nullptr;
  }
  void NoteMissing(std::string_view term) {
    if (missing.emplace(term).second) Log::Warning("There is no text for the term \"" + std::string(term) + "\"");
  }

  OrderedMap<std::string, std::string> globals;

 private:
  Texts() { Read(); }

  std::vector<LanguageInfo> languages;
  std::size_t current = 0;
  Terms own, english;
  std::unordered_set<std::string> missing;
};

}  // namespace

std::string Localise(std::string_view term, const TextParameters& parameters) {
  if (term.empty()) return {};
  if (const std::string_view* text = Texts::Get().Find(term)) return FillParameters(*text, parameters);
  Texts::Get().NoteMissing(term);
  // The term goes out as it is, without values filled in.
  return std::string(term);
}

bool HasTerm(std::string_view term) { return Texts::Get().Find(term) != nullptr; }

std::string LocalisedStyle(std::string_view style) {
  // Takes the whole term, with its "Style/", and gives no warning when there is none.
  const std::string_view* look = Texts::Get().Find(style);
  return std::string(look ? *look : "");
}

std::string FillParameters(std::string_view text, const TextParameters& parameters) {
  const auto value = [&](std::string_view name) -> const std::string* {
    for (const auto& [known, value] : parameters)
      if (known == name) return &value;
    return Texts::Get().globals.Find(name);
  };
  std::string filled;
  while (!text.empty()) {
    const std::size_t open = text.find('{');
    filled += text.substr(0, open);
    if (open == std::string_view::npos) break;
    text.remove_prefix(open);
    // In "{[LVL]}" the name begins at 2 and the rest of the text 2 after `close`; in "{0}" both
    // are 1.
    const bool named = text.starts_with("{[");
    const std::size_t close = text.find(named ? "]}" : "}");
    const std::size_t start = named ? 2 : 1;
    const std::string* found = close == std::string_view::npos ? nullptr : value(text.substr(start, close - start));
    // An unknown name puts out only its brace, and the search goes on right behind it, so "{{0}"
    // with 3 for 0 gives "{3".
    filled += found ? *found : std::string(1, '{');
    text.remove_prefix(found ? close + start : 1);
  }
  return filled;
}

void SetGlobalParameter(std::string_view name, std::string_view value) {
  Texts::Get().globals.Set(name, std::string(value));
}

const std::vector<LanguageInfo>& Languages() { return Texts::Get().Languages(); }
// Holds until `ReloadTexts`, which empties the list.
const LanguageInfo& Language() { return Texts::Get().Language(); }

bool SetLanguage(std::string_view codeOrName) {
  const auto& languages = Languages();
  for (std::size_t i = 0; i < languages.size(); ++i)
    if (SameIgnoringCase(languages[i].code, codeOrName) || SameIgnoringCase(languages[i].name, codeOrName)) {
      // Already chosen: no texts are read and no one is told.
      if (languages[i].code == Language().code) return true;
      Texts::Get().Choose(i);
      Dispatch<LocalizationUpdated>();
      return true;
    }
  return false;
}

std::string SupportedLanguage(std::string_view device) {
  // When no device is given, the first variable that isn't empty counts, since `device` is no
  // longer empty after it.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(variable); device.empty() && value) device = value;
  // "pt_BR.UTF-8" asks for "pt-BR", then for any kind of "pt".
  std::string code(device.substr(0, device.find_first_of(".@")));
  for (char& c : code)
    if (c == '_') c = '-';
  const auto language = [](std::string_view of) { return of.substr(0, of.find('-')); };
  const auto find = [](std::string_view wanted, auto part) {
    for (const LanguageInfo& known : Languages()) {
      std::vector<std::string> names = known.alsoKnownAs;
      names.push_back(known.code);
      for (const std::string& name : names)
        if (SameIgnoringCase(part(name), wanted)) return known.code;
    }
    return std::string();
  };
  std::string found = find(code, [](std::string_view all) { return all; });
  // With en and pt-BR in the list, "pt_PT" finds no "pt-PT"; then "pt" equals the first part of
  // "pt-BR", and that is the answer. Among several the order of the list decides.
  if (found.empty()) found = find(language(code), language);
  return found.empty() ? "en" : found;
}

void ReloadTexts() {
  Texts::Get().Read();
  Dispatch<LocalizationUpdated>();
}

}  // namespace Engine
