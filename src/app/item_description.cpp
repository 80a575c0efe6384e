/*
 * Keeps one list of described items, filled by KnownItem objects and searched from front to back
 * by type or by the address of the amount. The typed getters build on that search and give null
 * when nothing fits.
 */
#include "app/item_description.h"

#include <algorithm>
#include <vector>

#include "app/global_save_data.h"

namespace Game {
namespace {

std::vector<ItemDescription>& Known() {
  static std::vector<ItemDescription> known;
  return known;
}

template <class F>
const ItemDescription* Find(F fits) {
  const auto found = std::find_if(Known().begin(), Known().end(), fits);
  // Points into the vector, so it holds only until another item is added.
  return found == Known().end() ? nullptr : &*found;
}

template <class Item, class E>
Item* AmountOf(E type) {
  const ItemDescription* item = DescriptionOf(type);
  // Also null when the item is kept as another class, such as Gold asked for as an
  // InfiniteConsumableItem.
  return item ? dynamic_cast<Item*>(item->amount) : nullptr;
}

}  // namespace

KnownItem::KnownItem(const ItemDescription& item) { Known().push_back(item); }

const ItemDescription* DescriptionOf(ConsumableItemType type) {
  // The variant compares the kind before the number: HintBooster and SerieLevel are both 2 and
  // still differ.
  return Find([&](const ItemDescription& item) { return item.type == decltype(item.type)(type); });
}
const ItemDescription* DescriptionOf(ProgressItemType type) {
  return Find([&](const ItemDescription& item) { return item.type == decltype(item.type)(type); });
}
const ItemDescription* DescriptionOf(const ItemBase& amount) {
  // Compared by address, so a copy of an item has no description.
  return Find([&](const ItemDescription& item) { return item.amount == &amount; });
}

const std::vector<ItemDescription>& AllItems() { return Known(); }

ConsumableItem* GetConsumableItem(ConsumableItemType type) { return AmountOf<ConsumableItem>(type); }
InfiniteConsumableItem* GetInfiniteConsumableItem(ConsumableItemType type) {
  return AmountOf<InfiniteConsumableItem>(type);
}
ProgressItem* GetProgressItem(ProgressItemType type) { return AmountOf<ProgressItem>(type); }

}  // namespace Game
