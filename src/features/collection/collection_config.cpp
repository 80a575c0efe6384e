/*
 * Registers the album's data types and answers questions about them: under which key progress is
 * kept, how a section or unlock type looks, and which text term names a reward or its condition.
 * The visual lookups start at CollectionVisualConfig::Get and throw for a type without an entry,
 * while the term helpers mostly build a path from enum names and ids. Progress terms depend on the
 * unlock type and fall back to the type's general name.
 */
#include "features/collection/collection_config.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "economy/store/iap_sdk_binding.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"

namespace Game {

RECORD(CollectionElementProgress)
RECORD(CollectionElementRewardConfig)
RECORD(CollectionElementUnlockConfig)
RECORD(CollectionElementUnlockTypeVisualData)
RECORD(CollectionSectionVisualConfig)
REMOTE_CLASS(CollectionRemoteConfig)
DATA_ASSET(CollectionDefaults)
DATA_ASSET(CollectionVisualConfig)

namespace {

// The message's {0} is filled with the name of the missing key. The result refers into the map and
// is valid only as long as the entry is.
template <class K, class V>
const V& FindOrThrow(const Engine::OrderedMap<K, V>& all, K key, const char* message) {
  if (const V* found = all.Find(key)) return *found;
  throw std::out_of_range(Engine::Format(message, Engine::NameOf(key)));
}

}  // namespace

// The id goes before the rank, and the amount's value is never part of the key. A rank of 3
// without an id gives "3", whatever the amount; with neither, the key is "amount".
std::string CollectionElementProgress::Key() const {
  if (id) return *id;
  return rank ? std::to_string(*rank) : "amount";
}

// atoi reads leading digits only: "12" gives 12, and an id that doesn't start with a number gives
// 0.
int CollectionElementRewardConfig::RewardNumber() const { return std::atoi(rewardId.c_str()); }

// Without the asset an empty config is returned, so this call succeeds and the getters below throw
// instead.
const CollectionVisualConfig& CollectionVisualConfig::Get() {
  static const CollectionVisualConfig none;
  const auto* config = Engine::FindAsset<CollectionVisualConfig>("collection_visual_config");
  return config ? *config : none;
}

const CollectionElementUnlockTypeVisualData& CollectionVisualConfig::GetUnlockTypeVisualData(
    CollectionElementUnlockType type) const {
  return FindOrThrow(unlockTypeVisualData, type, "No section type found for unlock type -> {0}");
}

const CollectionSectionVisualConfig& CollectionVisualConfig::GetConfig(CollectionSectionType type) const {
  return FindOrThrow(sectionVisualConfigs, type, "No section visual config found for section type -> {0}");
}

// Two lookups, from unlock type to section type to section, and either can throw.
const CollectionSectionVisualConfig& CollectionVisualConfig::GetConfig(CollectionElementUnlockType type) const {
  return GetConfig(GetUnlockTypeVisualData(type).sectionType);
}

std::string CollectionHelper::GetCollectionElementItemNameTerm(const CollectionElementRewardConfig& reward) {
  return Engine::Format("Collection/Reward/{0}/{1}/Name", Engine::NameOf(reward.rewardType), reward.rewardId);
}

std::string CollectionHelper::GetCollectionElementItemDescriptionTerm(const CollectionElementRewardConfig& reward) {
  return Engine::Format("Collection/Reward/{0}/{1}/Desc", Engine::NameOf(reward.rewardType), reward.rewardId);
}

// Depends only on the two types, so all rewards of one type share a text for the same unlock type.
std::string CollectionHelper::GetCollectionElementLockDescriptionTerm(CollectionElementUnlockType type,
                                                                      NonConsumableItemType rewardType) {
  return Engine::Format("Collection/UnlockType/{0}/{1}/Desc", Engine::NameOf(type), Engine::NameOf(rewardType));
}

std::string CollectionHelper::GetUnlockTypeNameTerm(CollectionElementUnlockType type) {
  using enum CollectionElementUnlockType;
  // Where there is only one, it isn't the first.
  if (type == WinStreakFinish && !ICollectionSource::Find(WinStreakPhaseTwoFinish)) return "WinStreak/Title";
  return CollectionVisualConfig::Get().GetUnlockTypeVisualData(type).nameLocTerm;
}

namespace {

/// As the store calls it.
std::string TitleOfProduct(const std::string& id) {
  const SDK::StoreItemInfo* item = IAPSDKBinding::TryGetStoreItem(id, true);
  // Used when the store doesn't know the product or has no contents for it: the id "Gold" gives
  // "Store/GoldPack". It also ensures that front() below has an element.
  if (!item || item->visualData.bundleContents.empty()) return "Store/" + id + "Pack";
  const auto& contents = item->visualData.bundleContents;
  // The entry marked "LOC" is preferred, and the first one serves otherwise. What is returned here
  // is the title itself, not a path like the one above.
  const auto own =
      std::find_if(contents.begin(), contents.end(), [](const auto& c) { return c.languageCode == "LOC"; });
  return own == contents.end() ? contents.front().title : own->title;
}

}  // namespace

std::string CollectionHelper::GetCollectionElementItemProgressLocTerm(CollectionElementUnlockType type,
                                                                      const CollectionElementProgress& progress) {
  const std::string id = progress.id.value_or("");
  switch (type) {
    case CollectionElementUnlockType::Level:
      return "Collection/UnlockLevel";
    case CollectionElementUnlockType::Serie:
      return "Series/" + id;
    case CollectionElementUnlockType::SeatPass:
      return "SeatPass/BPTitle";
    case CollectionElementUnlockType::Store:
      return TitleOfProduct(id);
    case CollectionElementUnlockType::SeasonalPack:
      return "Season/" + id + "Pack";
    // Types without a case of their own use their general name, which throws if the visual config
    // has no entry for them.
    default:
      return GetUnlockTypeNameTerm(type);
  }
}

}  // namespace Game
