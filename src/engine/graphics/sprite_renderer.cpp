#include "engine/graphics/sprite_renderer.h"

#include "engine/data/register.h"
#include "engine/graphics/painter.h"

namespace Engine {

COMPONENT(SpriteRenderer)
RECORD(Look)

Vec2 SpriteRenderer::Size() const { return size.value_or(sprite ? sprite->WorldSize() : Vec2()); }

Rect SpriteRenderer::LocalBounds() const {
  const Vec2 extent = Size(), pivot = sprite ? sprite->Pivot() : Vec2{0.5f, 0.5f};
  return {-extent.x * (flipX ? 1 - pivot.x : pivot.x), -extent.y * (flipY ? 1 - pivot.y : pivot.y), extent.x,
          extent.y};
}

void SpriteRenderer::Draw(Painter& painter) {
  const auto draw = [&](SpriteRef shown, float alpha) {
    if (!shown) return;
    Fitting fitting;
    fitting.mode = mode == Mode::Tiled    ? Fitting::Mode::Tiled
                   : mode == Mode::Sliced ? Fitting::Mode::Sliced
                                          : Fitting::Mode::Stretched;
    fitting.fill = height < 1 ? Fitting::Fill::Vertical : Fitting::Fill::All;
    fitting.amount = height;
    fitting.flipX = flipX;
    fitting.flipY = flipY;
    fitting.scale = 1 / Sprite::UnitsPerWorld;
    painter.DrawSprite(shown, LocalBounds(), color.WithAlpha(color.a * alpha), fitting, look);
  };
  // The one below stays whole until the other covers it, so that nothing behind them shines through.
  if (!blendSprite || blend < 1) draw(sprite, 1);
  if (blendSprite && blend > 0) draw(blendSprite, blend);
}

}  // namespace Engine
