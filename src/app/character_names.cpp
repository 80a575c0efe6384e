#include "app/character_names.h"

#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"

namespace Game {

struct CharacterNameLists {
  std::vector<std::string> women, men;
  BOOST_DESCRIBE_CLASS(CharacterNameLists, (), (women, men), (), ())
};
struct CharacterNameTable {
  Engine::OrderedMap<std::string, CharacterNameLists> languages;
  BOOST_DESCRIBE_CLASS(CharacterNameTable, (), (languages), (), ())
};
RECORD(CharacterNameLists)
DATA_ASSET(CharacterNameTable)

const std::vector<std::string>& CharacterNames(bool women) {
  static const std::vector<std::string> none;
  const auto* table = Engine::FindAsset<CharacterNameTable>("character_names");
  const CharacterNameLists* lists = table ? table->languages.Find(Engine::Language().code) : nullptr;
  if (!lists && table) lists = table->languages.Find("en");
  if (!lists) return none;
  return women ? lists->women : lists->men;
}

}  // namespace Game
