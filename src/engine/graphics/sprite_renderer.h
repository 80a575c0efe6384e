#pragma once

#include <optional>

#include "engine/graphics/look.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/world_renderer.h"

namespace Engine {

/// A picture in the world, its pivot at the object's place.
class SpriteRenderer : public WorldRenderer {
 public:
  enum class Mode { Simple, Tiled, Sliced };
  BOOST_DESCRIBE_NESTED_ENUM(Mode, Simple, Tiled, Sliced)

  SpriteRef sprite = nullptr;
  Color color;
  bool flipX = false, flipY = false;
  Mode mode = Mode::Simple;
  /// In world units before the object's scale; the picture's own size without it.
  std::optional<Vec2> size;
  Look look;
  /// Another picture shines through this one, from 0 (not at all) to 1 (it alone).
  SpriteRef blendSprite = nullptr;
  float blend = 0;
  /// How much is shown, from the bottom up.
  float height = 1;

  Vec2 Size() const;
  void Draw(Painter& painter) override;
  Rect LocalBounds() const override;

  BOOST_DESCRIBE_CLASS(SpriteRenderer, (WorldRenderer),
                       (sprite, color, flipX, flipY, mode, size, look, blendSprite, blend, height), (), ())
};

}  // namespace Engine
