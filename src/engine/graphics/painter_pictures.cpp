#include <algorithm>
#include <cmath>

#include "engine/graphics/painter_memory.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/placing.h"

namespace Engine {
namespace {

/// Where a picture's pixels go, along one side: from the target's pixel to the texture's.
struct Stretch {
  float from, to;
  float texelFrom, texelTo;
};

/// One side of a picture cut in three; the middle is stretched. `start`, `end` are the borders in pixels.
std::vector<Stretch> Slice(float length, float start, float end, float pixels, float texels, float margin) {
  const float texel = texels / pixels;  // for each pixel where nothing is stretched
  std::vector<Stretch> parts;
  const float cut = margin + start * texel, otherCut = margin + texels - end * texel;
  parts.push_back({-margin / texel, start, 0, cut});
  if (length - end > start) {
    // A stretched edge would run into what stands beyond the cut.
    const bool grows = length - end - start > otherCut - cut;
    const float inset = grows ? std::min(0.5f, (otherCut - cut) / 2) : 0;
    parts.push_back({start, length - end, cut + inset, otherCut - inset});
  }
  parts.push_back({length - end, length + margin / texel, otherCut, 2 * margin + texels});
  return parts;
}

/// One side covered with tiles from `offset` on, which is counted in tiles.
std::vector<Stretch> Tile(float length, float tile, float texels, float margin, float offset) {
  constexpr float Most = 256;
  std::vector<Stretch> parts;
  if (tile < 1 || length / tile > Most) return {{0, length, margin, margin + texels}};
  for (float at = -(offset - std::floor(offset)) * tile; at < length - 0.01f; at += tile) {
    const float from = std::max(at, 0.f), to = std::min(at + tile, length), texel = texels / tile;
    if (to > from) parts.push_back({from, to, margin + (from - at) * texel, margin + (to - at) * texel});
  }
  return parts;
}

}  // namespace

void Painter::DrawSprite(SpriteRef sprite, const Rect& rect, Color color, const Fitting& fitting,
                         const Look& look) {
  if (!sprite || color.a * state.alpha <= 0 || !IsSeen(rect)) return;
  Placing placing(*this, rect);
  const Vec2 size = sprite->Size(), scale = PixelsPerUnit();
  const float restScale = target.Width() / ScreenUnits;

  // The size of the picture's own pixels, which for slices and tiles isn't that of the rectangle.
  Vec2 wanted{placing.width, placing.height}, likely = rect.Size() * restScale;
  const auto& slices = sprite->Slices();
  if (fitting.mode != Fitting::Mode::Stretched) {
    Vec2 zoom = fitting.tileScale * fitting.scale;
    if (fitting.mode == Fitting::Mode::Sliced)
      zoom.x = zoom.y = std::min({fitting.scale, rect.width / std::max(slices.left + slices.right, 1.f),
                                  rect.height / std::max(slices.top + slices.bottom, 1.f)});
    wanted = size * scale * zoom;
    likely = size * zoom * restScale;
  }
  const auto need = !memory       ? Pictures::Need::Exact
                    : state.rests ? Pictures::Need::Resting
                                  : Pictures::Need::Moving;
  const Raster* raster = Pictures::Find(*sprite, wanted, likely, need, list->pending);
  if (!raster) return;

  const float margin = static_cast<float>(raster->margin);
  const Vec2 texels{static_cast<float>(raster->width), static_cast<float>(raster->height)};
  // Off by less than a pixel is no reason to blur it.
  const bool isExact = placing.isSharp && std::abs(texels.x - wanted.x) <= 1 && std::abs(texels.y - wanted.y) <= 1;
  if (isExact) wanted = texels;

  std::vector<Stretch> columns, rows;
  if (fitting.mode == Fitting::Mode::Sliced) {
    const Vec2 pixel{wanted.x / size.x, wanted.y / size.y};
    const auto border = [&](float f) { return placing.isSharp ? std::round(f) : f; };
    columns = Slice(placing.width, border(slices.left * pixel.x), border(slices.right * pixel.x), wanted.x,
                    texels.x, margin);
    rows = Slice(placing.height, border(slices.top * pixel.y), border(slices.bottom * pixel.y), wanted.y, texels.y,
                 margin);
  } else if (fitting.mode == Fitting::Mode::Tiled) {
    columns = Tile(placing.width, wanted.x, texels.x, margin, look.scroll.x);
    // Tiles begin at the lower edge.
    rows = Tile(placing.height, wanted.y, texels.y, margin, look.scroll.y - placing.height / wanted.y);
  } else {
    if (isExact) placing.width = texels.x, placing.height = texels.y;
    columns = Slice(placing.width, 0, 0, placing.width, texels.x, margin);
    rows = Slice(placing.height, 0, 0, placing.height, texels.y, margin);
    columns = {{columns.front().from, columns.back().to, 0, columns.back().texelTo}};
    rows = {{rows.front().from, rows.back().to, 0, rows.back().texelTo}};
  }

  placing.SetPaint(raster->texture.get(), color, look);
  placing.Shine(look.shine);
  placing.Fill(fitting);
  placing.Flip(fitting.flipX, fitting.flipY);
  for (const Stretch& row : rows)
    for (const Stretch& column : columns)
      placing.Draw(
          {column.from, row.from, column.to - column.from, row.to - row.from},
          {column.texelFrom, row.texelFrom, column.texelTo - column.texelFrom, row.texelTo - row.texelFrom});
}

}  // namespace Engine
