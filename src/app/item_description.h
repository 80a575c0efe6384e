#pragma once

#include <optional>
#include <variant>
#include <vector>

#include "app/analytics/diff_event_payload.h"
#include "app/item_types.h"

namespace Game {

class ItemBase;

/// All that the game says of an item. Its picture stands in assets/data/item_sprites.json.
struct ItemDescription {
  std::variant<ConsumableItemType, ProgressItemType> type;
  /// Where it is kept; none for progress that its feature counts itself.
  ItemBase* amount = nullptr;
  /// What its events are called.
  DiffItemId event = DiffItemId::unknown;
  /// How a change is shown on the menu; none: not at all.
  std::optional<MenuOperationType> onMenu = {};
};

/// Makes an item known, once, at namespace scope: a feature's own in its folder, all others in app/known_items.cpp.
///   const KnownItem keys({ConsumableItemType::SeatPassKey, &SeatPassSaveData::SeatPassKey,
///                         DiffItemId::seat_pass_key, MenuOperationType::SeatPassProgress});
struct KnownItem {
  explicit KnownItem(const ItemDescription& item);
};

/// None for an item that nobody described.
const ItemDescription* DescriptionOf(ConsumableItemType type);
const ItemDescription* DescriptionOf(ProgressItemType type);
const ItemDescription* DescriptionOf(const ItemBase& amount);
/// In no order that means anything.
const std::vector<ItemDescription>& AllItems();

}  // namespace Game
