#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/geometry.h"

namespace Game {

/// Something that the player gets or pays. Made as one of the kinds below, which add nothing but their words:
/// `RewardData reward = ConsumableRewardData(ConsumableItemType::Gold, 50);`
struct RewardData {
  RewardType rewardType = RewardType::Consumable;
  /// Pieces, or minutes where the count type is `Infinite`.
  int amount = 0;
  CountType countType = CountType::Amount;
  /// A `ConsumableItemType` or a `NonConsumableItemType`, as the reward's type has it.
  std::optional<int> itemType;
  std::optional<std::string> itemID;
  std::optional<ChestType> chestType;

  bool IsConsumable() const { return rewardType == RewardType::Consumable && itemType; }
  bool Is(ConsumableItemType type) const { return IsConsumable() && *itemType == static_cast<int>(type); }
  bool Is(NonConsumableItemType type) const {
    return rewardType == RewardType::NonConsumable && itemType == static_cast<int>(type);
  }
  bool Is(ChestType type) const { return rewardType == RewardType::Chest && chestType == type; }
  bool IsInfinite() const { return countType == CountType::Infinite; }
  ConsumableItemType ConsumableType() const { return static_cast<ConsumableItemType>(itemType.value_or(0)); }
  NonConsumableItemType NonConsumableType() const {
    return static_cast<NonConsumableItemType>(itemType.value_or(0));
  }

  bool operator==(const RewardData&) const = default;
  BOOST_DESCRIBE_CLASS(RewardData, (), (itemType, itemID, chestType, rewardType, amount, countType), (), ())
};

struct ConsumableRewardData : RewardData {
  ConsumableRewardData(ConsumableItemType type, int amount, CountType countType = CountType::Amount)
      : RewardData{RewardType::Consumable, amount, countType, static_cast<int>(type), {}, {}} {}
};
struct NonConsumableRewardData : RewardData {
  NonConsumableRewardData(NonConsumableItemType type, std::string id)
      : RewardData{RewardType::NonConsumable, 1, CountType::Amount, static_cast<int>(type), std::move(id), {}} {}
};
struct ChestRewardData : RewardData {
  ChestRewardData(ChestType type, int amount)
      : RewardData{RewardType::Chest, amount, CountType::Amount, {}, {}, type} {}
};

/// A reward that is drawn: one of several by weight, its amount between two.
struct RewardRemoteData {
  RewardType rewardType = RewardType::Consumable;
  int min = 0, max = 0;
  CountType countType = CountType::Amount;
  int weight = 0;
  std::optional<int> itemType;
  std::optional<std::string> itemID;
  std::optional<ChestType> chestType;

  BOOST_DESCRIBE_CLASS(RewardRemoteData, (), (itemType, itemID, chestType, rewardType, min, max, countType, weight),
                       (), ())
};

/// A reward on its way to the player, and how it is shown.
struct RewardSignalMeta {
  /// Where rewards start that come from nowhere in particular, in parts of the screen.
  static constexpr Engine::Vec2 DefaultPosition{0.5f, 0.5f};

  RewardData rewardData;
  Engine::Vec2 position = DefaultPosition;
  /// Nothing flies to the counters: somebody else shows it, or nobody.
  bool preventAnimation = false;

  RewardSignalMeta() = default;
  RewardSignalMeta(RewardData reward, bool preventAnimation = false)
      : rewardData(std::move(reward)), preventAnimation(preventAnimation) {}
  RewardSignalMeta(RewardData reward, Engine::Vec2 position, bool preventAnimation = false)
      : rewardData(std::move(reward)), position(position), preventAnimation(preventAnimation) {}
};
using RewardSignalMetas = std::vector<RewardSignalMeta>;

struct ProgressSignalMeta {
  ProgressItemType progressItemType{};
  int amount = 0;
};

/// Something that the menu shows on its way to a counter or a button.
struct MenuData {
  virtual ~MenuData() = default;
  MenuOperationType menuOperationType{};
  Engine::Vec2 position;  // in parts of the screen
};
struct MenuRewardData : MenuData {
  RewardData rewardData;
};
struct MenuProgressData : MenuData {
  int amount = 0;
};

}  // namespace Game
