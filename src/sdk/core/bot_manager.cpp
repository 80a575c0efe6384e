/*
 * Joins a random first and second word into a name of at most nine bytes, adds a small number
 * where it fits, and draws again while the caller says that the name is taken.
 */
#include "sdk/core/bot_manager.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace SDK {
namespace {

/// What names are made of.
struct BotNames {
  std::vector<std::string> first, second;
  BOOST_DESCRIBE_CLASS(BotNames, (), (first, second), (), ())
};
DATA_ASSET(BotNames)

constexpr std::size_t MostLetters = 9;

std::string Pick(const std::vector<std::string>& words, std::size_t mostLetters) {
  std::vector<const std::string*> fitting;
  for (const std::string& word : words)
    if (word.size() <= mostLetters) fitting.push_back(&word);
  if (fitting.empty()) return {};
  return *fitting[static_cast<std::size_t>(Engine::Random::Shared().Range(0, static_cast<int>(fitting.size())))];
}

}  // namespace

std::string BotManager::GetRandomBotName() {
  const auto* names = Engine::FindAsset<BotNames>("bot_names");
  if (!names || names->first.empty() || names->second.empty()) return "Player";
  const auto shortest = std::min_element(names->second.begin(), names->second.end(),
                                         [](const auto& a, const auto& b) { return a.size() < b.size(); });
  // Leaves room for the shortest second word: if that has 3 letters, the first may have 6. The
  // inner `min` keeps the unsigned difference from wrapping when even the shortest is longer than
  // 9.
  std::string name = Pick(names->first, MostLetters - std::min(MostLetters, shortest->size()));
  name += Pick(names->second, MostLetters - name.size());
  const std::string number = std::to_string(Engine::Random::Shared().Range(0, 200));
  // Numbers of three digits are dropped, so a name of 8 letters can take 7 but not 42.
  return number.size() < 3 && name.size() + number.size() <= MostLetters ? name + number : name;
}

std::string BotManager::GetNewBotName(const std::function<bool(const std::string&)>& isTaken) {
  constexpr int Tries = 30;
  std::string name = GetRandomBotName();
  // When all the tries are used up, the last name is returned even if it is taken.
  for (int i = 0; i < Tries && isTaken(name); ++i) name = GetRandomBotName();
  return name;
}

}  // namespace SDK
