#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/collection_source.h"
#include "app/game_types.h"
#include "app/item_types.h"
#include "engine/core/geometry.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"
#include "engine/data/record.h"
#include "engine/graphics/sprite.h"

namespace Game {

NAMED_ENUM(CollectionSectionType, None = 0, Level = 1, Serie = 2, Store = 3, Task = 4)

/// How far something is, or has to be: a plain number, a number of finishes at some rank or better, or a number for
/// a named thing.
struct CollectionElementProgress {
  int amount = 0;
  /// 1 is the first place.
  std::optional<int> rank;
  std::optional<std::string> id;

  /// Under which its number is kept.
  std::string Key() const;
  CollectionElementProgress WithAmount(int to) const { return {to, rank, id}; }
  bool IsProgressReachedTo(const CollectionElementProgress& target) const {
    return rank == target.rank && id == target.id && amount >= target.amount;
  }
  bool operator==(const CollectionElementProgress&) const = default;
  BOOST_DESCRIBE_CLASS(CollectionElementProgress, (), (amount, rank, id), (), ())
};
JSON_NAMES(CollectionElementProgress, "a", "r", "id")

/// A picture or frame, and what it takes.
struct CollectionElementRewardConfig {
  CollectionElementProgress targetProgress;
  NonConsumableItemType rewardType = NonConsumableItemType::Avatar;
  std::string rewardId;

  int RewardNumber() const;
  bool IsSameReward(const CollectionElementRewardConfig& other) const {
    return rewardType == other.rewardType && rewardId == other.rewardId;
  }
  bool operator==(const CollectionElementRewardConfig&) const = default;
  BOOST_DESCRIBE_CLASS(CollectionElementRewardConfig, (), (targetProgress, rewardType, rewardId), (), ())
};
JSON_NAMES(CollectionElementRewardConfig, "tP", "rT", "rId")

struct CollectionElementUnlockConfig {
  CollectionElementUnlockType unlockType = CollectionElementUnlockType::None;
  std::vector<CollectionElementRewardConfig> rewardConfigs;
  BOOST_DESCRIBE_CLASS(CollectionElementUnlockConfig, (), (unlockType, rewardConfigs), (), ())
};
JSON_NAMES(CollectionElementUnlockConfig, "uT", "rCs")

/// The album that the game ships with.
struct CollectionDefaults {
  std::vector<CollectionElementUnlockConfig> collectionElementUnlockConfig;
  BOOST_DESCRIBE_CLASS(CollectionDefaults, (), (collectionElementUnlockConfig), (), ())
};

struct CollectionRemoteConfig {
  /// The story level from which tasks count.
  static inline int CollectionTaskUnlockLevel = 1;
  /// An album in the place of the shipped one.
  static inline std::string CollectionConfigJSON;
  /// Leads to the game, below whatever a player shows to others.
  static inline std::string CollectionShareItemLink = "https://go.seatstreet.example/LBOd/hs8jrlfc";
  BOOST_DESCRIBE_CLASS(CollectionRemoteConfig, (),
                       (CollectionTaskUnlockLevel, CollectionConfigJSON, CollectionShareItemLink), (), ())
};

struct CollectionElementUnlockTypeVisualData {
  CollectionSectionType sectionType = CollectionSectionType::None;
  /// Beside a task's progress.
  Engine::SpriteRef icon = nullptr;
  std::string nameLocTerm;
  BOOST_DESCRIBE_CLASS(CollectionElementUnlockTypeVisualData, (), (sectionType, icon, nameLocTerm), (), ())
};

struct CollectionSectionVisualConfig {
  Engine::Color sectionBGColor{1, 1, 1, 1}, footerTextColor{0, 0, 0, 1};
  Engine::SpriteRef footerBGSprite = nullptr, headingSprite = nullptr, icon = nullptr;
  BOOST_DESCRIBE_CLASS(CollectionSectionVisualConfig, (),
                       (sectionBGColor, footerTextColor, footerBGSprite, headingSprite, icon), (), ())
};

/// How the album looks: assets/data/collection_visual_config.json.
struct CollectionVisualConfig {
  Engine::OrderedMap<CollectionElementUnlockType, CollectionElementUnlockTypeVisualData> unlockTypeVisualData;
  Engine::OrderedMap<CollectionSectionType, CollectionSectionVisualConfig> sectionVisualConfigs;

  static const CollectionVisualConfig& Get();
  // Throw for what the file doesn't know.
  const CollectionElementUnlockTypeVisualData& GetUnlockTypeVisualData(CollectionElementUnlockType type) const;
  const CollectionSectionVisualConfig& GetConfig(CollectionSectionType type) const;
  const CollectionSectionVisualConfig& GetConfig(CollectionElementUnlockType type) const;
  BOOST_DESCRIBE_CLASS(CollectionVisualConfig, (), (unlockTypeVisualData, sectionVisualConfigs), (), ())
};

/// The terms of the album's texts.
struct CollectionHelper {
  static std::string GetCollectionElementItemNameTerm(const CollectionElementRewardConfig& reward);
  static std::string GetCollectionElementItemDescriptionTerm(const CollectionElementRewardConfig& reward);
  static std::string GetCollectionElementLockDescriptionTerm(CollectionElementUnlockType type,
                                                             NonConsumableItemType rewardType);
  /// What such achievements are called.
  static std::string GetUnlockTypeNameTerm(CollectionElementUnlockType type);
  /// What is to be done for it, in a few words.
  static std::string GetCollectionElementItemProgressLocTerm(CollectionElementUnlockType type,
                                                             const CollectionElementProgress& progress);
};

}  // namespace Game
