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
  /// Between the borders.
  bool isInner = false;
};

/// One side of a picture cut in three; the middle is stretched. `start`, `end` are the borders in pixels.
std::vector<Stretch> Slice(float length, float start, float end, float pixels, float texels, float margin,
                           bool isMirrored) {
  const float texel = texels / pixels;  // for each pixel where nothing is stretched
  end = std::min(end, length - start);  // rounded, both may be longer than the whole
  std::vector<Stretch> parts;
  const float cut = margin + start * texel, otherCut = margin + texels - end * texel;
  if (isMirrored) end = start;
  parts.push_back({-margin / texel, start, 0, cut});
  if (length - end > start) {
    // A stretched edge would run into what stands beyond the cut.
    const bool grows = length - end - start > otherCut - cut;
    const float inset = grows ? std::min(0.5f, (otherCut - cut) / 2) : 0;
    parts.push_back({start, length - end, cut + inset, otherCut - inset, true});
  }
  if (isMirrored)
    parts.push_back({length - end, length + margin / texel, cut, 0});
  else
    parts.push_back({length - end, length + margin / texel, otherCut, 2 * margin + texels});
  return parts;
}

/// The whole side, or the picture and its mirror image.
std::vector<Stretch> Spread(float length, float texels, float margin, bool isMirrored) {
  const float all = 2 * margin + texels, half = length / 2;
  if (!isMirrored) return {{-margin * length / texels, length * (1 + margin / texels), 0, all}};
  const float beyond = margin * half / texels;
  return {{-beyond, half, 0, margin + texels}, {half, length + beyond, margin + texels, 0}};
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

/// Borders at both ends, and tiles between them. `start`, `end` are in pixels.
std::vector<Stretch> TileBetween(float length, float start, float end, float pixels, float texels, float margin,
                                 float offset) {
  const float texel = texels / pixels, inner = length - start - end, cut = margin + start * texel;
  std::vector<Stretch> parts = Tile(inner, pixels - start - end, texels - (start + end) * texel, cut, offset);
  for (Stretch& part : parts) part = {part.from + start, part.to + start, part.texelFrom, part.texelTo, true};
  if (start > 0) parts.push_back({0, start, margin, cut});
  if (end > 0) parts.push_back({length - end, length, margin + texels - end * texel, margin + texels});
  return parts;
}

/// How large the borders are drawn: never more than fits.
float BorderScale(const Sprite::Border& slices, const Rect& rect, float wanted) {
  return std::min({wanted, rect.width / std::max(slices.left + slices.right, 1.f),
                   rect.height / std::max(slices.top + slices.bottom, 1.f)});
}

/// Makes the rectangle as long as the filled part. Only a part shorter than both ends together is cut.
void Shorten(Rect& rect, Fitting& fitting, const Sprite::Border& slices) {
  const bool isAcross = fitting.fill == Fitting::Fill::Horizontal;
  fitting.keepsEnds = false;
  fitting.scale = BorderScale(slices, rect, fitting.scale);
  const float ends = fitting.scale * (isAcross ? slices.left + slices.right : slices.top + slices.bottom);
  float &length = isAcross ? rect.width : rect.height, &start = isAcross ? rect.x : rect.y;
  const float filled = length * std::clamp(fitting.amount, 0.f, 1.f),
              drawn = std::min(std::max(filled, ends), length);
  if (fitting.reversed) start += length - drawn;
  length = drawn;
  fitting.amount = drawn > 0 ? filled / drawn : 0;
}

/// What was counted from below, counted from above.
std::vector<Stretch> FromAbove(std::vector<Stretch> parts, float length, float texels) {
  for (Stretch& part : parts)
    part = {length - part.to, length - part.from, texels - part.texelTo, texels - part.texelFrom, part.isInner};
  return parts;
}

}  // namespace

Vec2 Fitting::Zoom(const Sprite& sprite, const Rect& rect) const {
  return mode == Mode::Sliced ? Vec2{1, 1} * BorderScale(sprite.Slices(), rect, scale) : tileScale * scale;
}

void Painter::DrawSprite(SpriteRef sprite, const Rect& rect, Color color, const Fitting& fitting,
                         const Look& look) {
  if (!sprite || color.a * state.alpha <= 0 || !IsSeen(rect)) return;
  const auto& slices = sprite->Slices();
  if (fitting.keepsEnds && fitting.mode == Fitting::Mode::Sliced &&
      (fitting.fill == Fitting::Fill::Horizontal || fitting.fill == Fitting::Fill::Vertical)) {
    Rect filled = rect;
    Fitting whole = fitting;
    Shorten(filled, whole, slices);
    return DrawSprite(sprite, filled, color, whole, look);
  }
  Placing placing(*this, rect);
  const Vec2 size = sprite->Size(), scale = PixelsPerUnit();
  const float restScale = PixelsOfUnit({static_cast<float>(target.Width()), static_cast<float>(target.Height())});

  // The size of the picture's own pixels, which for slices and tiles isn't that of the rectangle.
  const Vec2 part{fitting.mirrorX ? 0.5f : 1, fitting.mirrorY ? 0.5f : 1};
  Vec2 wanted = Vec2{placing.width, placing.height} * part, likely = rect.Size() * part * restScale;
  if (fitting.mode != Fitting::Mode::Stretched) {
    const Vec2 zoom = fitting.Zoom(*sprite, rect);
    wanted = size * scale * zoom;
    likely = size * zoom * restScale;
  }
  const auto need = !memory       ? Pictures::Need::Exact
                    : state.rests ? Pictures::Need::Resting
                                  : Pictures::Need::Moving;
  const bool isPlain = fitting.mode == Fitting::Mode::Stretched && !fitting.flipX && !fitting.flipY &&
                       !fitting.mirrorX && !fitting.mirrorY;
  const Raster* raster =
      Pictures::Find(*sprite, wanted, likely, need, list->pending, isPlain ? placing.Seen() : Sight());
  if (!raster) return;

  const float margin = static_cast<float>(raster->margin);
  const Vec2 texels{static_cast<float>(raster->width), static_cast<float>(raster->height)};
  // Off by less than a pixel is no reason to blur it.
  const bool isExact = placing.isSharp && std::abs(texels.x - wanted.x) <= 1 && std::abs(texels.y - wanted.y) <= 1;
  if (isExact) wanted = texels;

  // Rows are counted from below, where mirror images and tiles begin.
  std::vector<Stretch> columns, rows;
  const Vec2 pixel{wanted.x / size.x, wanted.y / size.y};
  const auto border = [&](float f) { return placing.isSharp ? std::round(f) : f; };
  const float left = border(slices.left * pixel.x), right = border(slices.right * pixel.x);
  const float top = border(slices.top * pixel.y), bottom = border(slices.bottom * pixel.y);
  if (fitting.mode == Fitting::Mode::Sliced) {
    columns = Slice(placing.width, left, right, wanted.x, texels.x, margin, fitting.mirrorX);
    rows = Slice(placing.height, bottom, top, wanted.y, texels.y, margin, fitting.mirrorY);
  } else if (fitting.mode == Fitting::Mode::Tiled) {
    columns = TileBetween(placing.width, left, right, wanted.x, texels.x, margin, look.scroll.x);
    rows = TileBetween(placing.height, bottom, top, wanted.y, texels.y, margin, -look.scroll.y);
  } else {
    if (isExact) placing.width = texels.x / part.x, placing.height = texels.y / part.y;
    columns = Spread(placing.width, texels.x, margin, fitting.mirrorX);
    rows = Spread(placing.height, texels.y, margin, fitting.mirrorY);
  }
  rows = FromAbove(std::move(rows), placing.height, 2 * margin + texels.y);

  const Vec2 start{static_cast<float>(raster->box.left), static_cast<float>(raster->box.top)};
  placing.SetPaint(raster->texture.get(), color, look);
  placing.Fill(fitting);
  placing.Flip(fitting.flipX, fitting.flipY);
  for (const Stretch& row : rows)
    for (const Stretch& column : columns)
      if (fitting.center || !row.isInner || !column.isInner)
        placing.Draw({column.from, row.from, column.to - column.from, row.to - row.from},
                     {column.texelFrom - start.x, row.texelFrom - start.y, column.texelTo - column.texelFrom,
                      row.texelTo - row.texelFrom});
}

}  // namespace Engine
