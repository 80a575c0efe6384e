/*
 * Looks up pictures for items, progress and chests in one data asset. The special pictures, heaps
 * and opened chests, are tried first and give way to the ordinary one when there is none.
 */
#include "app/item_sprites.h"

#include "app/chest_type.h"
#include "app/item_types.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

struct ItemSpriteTable {
  Engine::OrderedMap<ConsumableItemType, Engine::SpriteRef> items, heaps;
  Engine::OrderedMap<ProgressItemType, Engine::SpriteRef> progress;
  Engine::OrderedMap<ChestType, Engine::SpriteRef> chests, openedChests;
  BOOST_DESCRIBE_CLASS(ItemSpriteTable, (), (items, heaps, progress, chests, openedChests), (), ())
};
DATA_ASSET(ItemSpriteTable)

namespace {

// An empty table stands in while the asset can't be found, so callers need no check of their own.
const ItemSpriteTable& Table() {
  static const ItemSpriteTable none;
  const auto* table = Engine::FindAsset<ItemSpriteTable>("item_sprites");
  return table ? *table : none;
}

}  // namespace

Engine::SpriteRef ItemSprite(ConsumableItemType item, bool many) {
  // Null both when no heap was asked for and when the table has none; either way the single
  // picture is used.
  const auto* heap = many ? Table().heaps.Find(item) : nullptr;
  return heap ? *heap : Table().items.Get(item);
}

Engine::SpriteRef ItemSprite(ProgressItemType item) { return Table().progress.Get(item); }

Engine::SpriteRef ChestSprite(ChestType chest, bool opened) {
  const auto* open = opened ? Table().openedChests.Find(chest) : nullptr;
  return open ? *open : Table().chests.Get(chest);
}

}  // namespace Game
