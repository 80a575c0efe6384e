/*
 * Looks up portraits and frames by id in a data asset and draws random ones for simulated players.
 * Lookups go through Find, which falls back to another entry instead of failing. Draws go through
 * PickByRarity, which weighs entries by rarity within the band of the player's type. The set of
 * removed lock types is shared by the whole process and consulted in PickByRarity, so a lookup by
 * id still finds an entry whose lock type was removed.
 */
#include "app/avatar_manager.h"

#include <algorithm>
#include <set>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

struct AvatarDatabase {
  float maxSpecialRareWeight = 3, maxVeryRareWeight = 5, maxRareWeight = 10;
  Engine::OrderedMap<int, AvatarConfig> avatarConfigs;
  Engine::OrderedMap<int, FrameConfig> frameConfigs;
  BOOST_DESCRIBE_CLASS(AvatarDatabase, (),
                       (maxSpecialRareWeight, maxVeryRareWeight, maxRareWeight, avatarConfigs, frameConfigs), (),
                       ())
};
RECORD(LockInfo)
RECORD(AvatarConfig)
RECORD(FrameConfig)
DATA_ASSET(AvatarDatabase)

namespace {

/// The frame of the season pass.
constexpr int PremiumFrame = 301;

const AvatarDatabase& Database() {
  // Stands in with empty maps and the default limits when the asset isn't found; being static, it
  // keeps the returned reference valid.
  static const AvatarDatabase none;
  const auto* database = Engine::FindAsset<AvatarDatabase>("avatar_database");
  return database ? *database : none;
}

std::set<LockType>& RemovedLocks() {
  static std::set<LockType> removed;
  return removed;
}

// Tries the id, then id 0, then the first entry, and for an empty map gives a default-constructed
// config, so the caller gets a valid reference in each case.
template <class T>
const T& Find(const Engine::OrderedMap<int, T>& configs, int id, const char* name) {
  static const T none;
  if (const T* found = configs.Find(id)) return *found;
  Engine::Log::Error(
      Engine::Format("\"{0}\" is not found in the \"{1}\". Returning default config id 0.", id, name));
  if (const T* first = configs.Find(0)) return *first;
  return configs.begin() == configs.end() ? none : configs.begin()->second;
}

/// How many of a hundred simulated players have the premium frame.
int PremiumFrameChance(BotProfileType type) {
  switch (type) {
    case BotProfileType::Normal:
      return 3;
    case BotProfileType::Rare:
      return 9;
    case BotProfileType::VeryRare:
      return 35;
    case BotProfileType::SpecialRare:
      return 40;
    default:
      return 5;
  }
}

// With the default limits a weight of 12 is Normal, 7 is Rare and 4 is VeryRare. The last two
// bands overlap: 2 counts as both VeryRare and SpecialRare.
bool IsInBand(float weight, BotProfileType type) {
  const AvatarDatabase& limits = Database();
  switch (type) {
    case BotProfileType::Normal:
      return weight > limits.maxRareWeight;
    case BotProfileType::Rare:
      return weight > limits.maxVeryRareWeight && weight <= limits.maxRareWeight;
    case BotProfileType::VeryRare:
      return weight > 0 && weight <= limits.maxVeryRareWeight;
    case BotProfileType::SpecialRare:
      return weight > 0 && weight <= limits.maxSpecialRareWeight;
    default:
      return weight > 0;
  }
}

template <class T>
AvatarManager::Pick<T> PickByRarity(const Engine::OrderedMap<int, T>& configs, BotProfileType type) {
  std::vector<AvatarManager::Pick<T>> pool;
  std::vector<float> weights;
  for (const auto& [id, config] : configs) {
    if (RemovedLocks().contains(config.lockInfo.lockType)) continue;
    pool.push_back({id, &config});
    // An entry outside the band stays in the pool with weight 0. This keeps both vectors in step,
    // so an index into the weights also fits the pool.
    weights.push_back(IsInBand(config.rarityWeight, type) ? config.rarityWeight : 0);
  }
  // The result then has id 0 and a null config.
  if (pool.empty()) return {};
  int chosen = Engine::Random::Shared().Weighted(weights);
  // When the weighted draw gives no index, the band is ignored and one is taken from the whole
  // pool.
  if (chosen < 0) chosen = Engine::Random::Shared().Range(0, static_cast<int>(pool.size()));
  return pool[static_cast<std::size_t>(chosen)];
}

}  // namespace

const AvatarManager::Configs<AvatarConfig>& AvatarManager::AvatarConfigs() { return Database().avatarConfigs; }
const AvatarManager::Configs<FrameConfig>& AvatarManager::FrameConfigs() { return Database().frameConfigs; }
const AvatarConfig& AvatarManager::GetAvatarConfig(int id) { return Find(AvatarConfigs(), id, "avatarConfigs"); }
const FrameConfig& AvatarManager::GetFrameConfig(int id) { return Find(FrameConfigs(), id, "frameConfigs"); }
bool AvatarManager::IsValidFrameId(int id) { return FrameConfigs().Contains(id); }

AvatarManager::Pick<AvatarConfig> AvatarManager::GetRandomAvatarConfig(BotProfileType type) {
  return PickByRarity(AvatarConfigs(), type);
}

// Draws up to 30 times from the wanted type, then up to 30 times from Default, which takes any
// positive weight. The returned id has already been added to `known`.
int AvatarManager::GetNewAvatar(BotProfileType type, std::set<int>& known) {
  constexpr int Tries = 30;
  for (const BotProfileType kind : {type, BotProfileType::Default})
    for (int i = 0; i < Tries; ++i)
      if (const int face = GetRandomAvatarConfig(kind).id; known.insert(face).second) return face;
  // After 60 failed draws a repeat is accepted, so the call ends even when `known` holds them all.
  return GetRandomAvatarConfig(type).id;
}

AvatarManager::Pick<FrameConfig> AvatarManager::GetRandomFrameConfig(BotProfileType type) {
  // The id is checked first because GetFrameConfig would answer an unknown one with another
  // frame's config, which would then go out under the premium id.
  if (Engine::Random::Shared().Range(0, 100) < PremiumFrameChance(type) && IsValidFrameId(PremiumFrame))
    return {PremiumFrame, &GetFrameConfig(PremiumFrame)};
  return PickByRarity(FrameConfigs(), type);
}

void AvatarManager::RemoveProfileConfigs(LockType type) { RemovedLocks().insert(type); }

}  // namespace Game
