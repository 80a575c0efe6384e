/*
 * Registers the reader that turns the bytes of "picture" content into a sprite.
 */
#include "content/content_type.h"
#include "engine/graphics/sprite.h"

namespace Game {
namespace {

const ContentType<Engine::Sprite> pictures("picture", [](std::string_view bytes) {
  return Engine::MakeSprite(std::string(bytes));
});

}  // namespace
}  // namespace Game
