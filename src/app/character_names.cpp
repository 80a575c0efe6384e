/*
 * Supplies first names from a list per language and translates a name through the term "Name/"
 * plus the name, such as "Name/Zola". TranslatedName and ShowName share that term and fall back to
 * the name itself when it doesn't exist.
 */
#include "app/character_names.h"

#include "engine/canvas/text.h"
#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"

namespace Game {

struct CharacterNameLists {
  std::vector<std::string> women, men;
  BOOST_DESCRIBE_CLASS(CharacterNameLists, (), (women, men), (), ())
};
DATA_ASSET(CharacterNameLists)

namespace {

std::string NameTerm(const std::string& name) { return "Name/" + name; }

}  // namespace

const std::vector<std::string>& CharacterNames(bool women) {
  static const std::vector<std::string> none;
  const auto* lists = Engine::FindAsset<CharacterNameLists>("names/" + Engine::Language().code);
  // English serves a language without a list of its own; if that is missing too, the result is
  // empty.
  if (!lists) lists = Engine::FindAsset<CharacterNameLists>("names/en");
  if (!lists) return none;
  return women ? lists->women : lists->men;
}

std::string TranslatedName(const std::string& name) {
  const std::string term = NameTerm(name);
  return Engine::HasTerm(term) ? Engine::Localise(term) : name;
}

void ShowName(Engine::Text& label, const std::string& name) {
  const std::string term = NameTerm(name);
  Engine::HasTerm(term) ? label.SetTerm(term) : label.SetText(Engine::Escape(name));
}

}  // namespace Game
