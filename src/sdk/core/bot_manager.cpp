#include "sdk/core/bot_manager.h"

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

const std::string& Pick(const std::vector<std::string>& words) {
  return words[Engine::Random::Shared().Range(0, static_cast<int>(words.size()))];
}

}  // namespace

std::string BotManager::GetRandomBotName() {
  const auto* names = Engine::FindAsset<BotNames>("bot_names");
  if (!names || names->first.empty() || names->second.empty()) return "Player";
  std::string name = Pick(names->first);
  name += Pick(names->second);
  const int number = Engine::Random::Shared().Range(0, 200);
  return number < 100 ? name + std::to_string(number) : name;
}

}  // namespace SDK
