#pragma once

#include "app/game_types.h"

namespace Engine {
class Sprite;
using SpriteRef = const Sprite*;
}  // namespace Engine

namespace Game {

struct RewardData;

// Pictures for what the player owns and gets, from assets/data/item_sprites.json. None where there is none.

/// With `many` a heap of it, where there is such a picture.
Engine::SpriteRef ItemSprite(ConsumableItemType item, bool many = false);
Engine::SpriteRef ItemSprite(ProgressItemType item);
Engine::SpriteRef ChestSprite(ChestType chest, bool opened = false);

}  // namespace Game
