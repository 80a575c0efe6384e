#include "engine/graphics/draw_list.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/texture.h"
#include "engine/graphics/workers.h"

namespace Engine {
namespace {

constexpr int TileWidth = 180, TileHeight = 64;

/// Where a row crosses the shape.
void Cross(const Shape& shape, float y, float& left, float& right) {
  left = 1e9f;
  right = -1e9f;
  for (int i = 0; i < shape.cornerCount; ++i) {
    Vec2 a = shape.corners[i], b = shape.corners[i + 1 == shape.cornerCount ? 0 : i + 1];
    if (a.y > b.y) std::swap(a, b);  // neighbours see their common edge alike
    if (y < a.y || y >= b.y) continue;
    const float x = a.x + (b.x - a.x) * ((y - a.y) / (b.y - a.y));
    left = std::min(left, x);
    right = std::max(right, x);
  }
}

void DrawShape(Texture& target, const Shape& shape, const std::vector<CoverMask>& masks, const PixelBox& tile) {
  const PixelBox box = shape.box.And(tile);
  for (int y = box.top; y < box.bottom; ++y) {
    int left = box.left, right = box.right;
    if (!shape.upright) {
      float from, to;
      Cross(shape, y + 0.5f, from, to);
      if (from > to) continue;
      left = std::max(left, static_cast<int>(std::ceil(from - 0.5f)));
      right = std::min(right, static_cast<int>(std::ceil(to - 0.5f)));
    }
    if (left < right) DrawSpan(target.ColorRow(y), shape, masks, y, left, right);
  }
}

/// Whether nothing below the shape can be seen in this tile.
bool Hides(const Shape& shape, const PixelBox& tile) {
  if (!shape.upright || shape.runs || shape.adds || shape.mask >= 0 || shape.tint.a < 254.5f) return false;
  if (shape.box.And(tile) != tile) return false;
  if (!shape.texture) return true;
  const auto isInside = [&](int x, int y) {
    constexpr float Edge = 1.5f;  // see `Texture::IsOpaque`; between two pixels both count
    const Vec2 at = shape.texel.Apply({x + 0.5f, y + 0.5f});
    return at.x >= Edge && at.y >= Edge && at.x <= shape.texture->Width() - Edge &&
           at.y <= shape.texture->Height() - Edge;
  };
  return shape.texture->IsOpaque() && isInside(tile.left, tile.top) && isInside(tile.right - 1, tile.bottom - 1);
}

bool IsWhole(float f) { return std::abs(f - std::round(f)) < 0.01f; }

}  // namespace

std::uint64_t MixLooks(std::uint64_t looks, std::uint64_t with) {
  looks = (looks ^ with) * 0x9E3779B97F4A7C15ull;
  return looks ^ (looks >> 32);
}

std::uint64_t Shape::Looks() const {
  // The texture is known by its edition, not by its place in memory.
  std::uint64_t looks = edition, part;
  const auto* bytes = reinterpret_cast<const unsigned char*>(&texel);
  for (std::size_t i = 0; i + sizeof part <= offsetof(Shape, mask) - offsetof(Shape, texel); i += sizeof part) {
    std::memcpy(&part, bytes + i, sizeof part);
    looks = MixLooks(looks, part);
  }
  return MixLooks(looks, cornerCount | static_cast<int>(tone) << 4 | adds << 8);
}

void Shape::SetTexels(const Transform2D& t) {
  texel = t;
  copies = texture && std::abs(t.a - 1) < 1e-5f && std::abs(t.d - 1) < 1e-5f && std::abs(t.b) < 1e-6f &&
           std::abs(t.c) < 1e-6f && IsWhole(t.tx) && IsWhole(t.ty);
  if (copies) texel = {1, 0, 0, 1, std::round(t.tx), std::round(t.ty)};
}

void Shape::SetBox(const PixelBox& clip) {
  Vec2 least = corners[0], most = corners[0];
  for (const Vec2 c : {corners[1], corners[2], corners[cornerCount - 1]}) {
    least = {std::min(least.x, c.x), std::min(least.y, c.y)};
    most = {std::max(most.x, c.x), std::max(most.y, c.y)};
  }
  upright = cornerCount == 4;
  for (const Vec2 c : corners)
    upright = upright && (c.x == least.x || c.x == most.x) && (c.y == least.y || c.y == most.y);
  // A pixel counts by its middle.
  const auto pixel = [](float f) { return static_cast<int>(std::ceil(std::clamp(f, -1e6f, 1e6f) - 0.5f)); };
  box = PixelBox{pixel(least.x), pixel(least.y), pixel(most.x), pixel(most.y)}.And(clip);
}

void Shape::Shift(int x, int y) {
  const Vec2 by{static_cast<float>(x), static_cast<float>(y)};
  for (Vec2& corner : corners) corner += by;
  texel = texel * Transform2D{1, 0, 0, 1, -by.x, -by.y};
  tint = tint - tintX * by.x - tintY * by.y;
  box = {box.left + x, box.top + y, box.right + x, box.bottom + y};
}

void DrawList::MakePictures() {
  DoInParallel(static_cast<int>(pending.size()), [&](int i) { pending[i](); });
  pending.clear();
}

PixelBox DrawList::DrawInto(Texture& target, std::uint32_t background, std::vector<std::uint64_t>* memory) {
  MakePictures();

  const int columns = (target.Width() + TileWidth - 1) / TileWidth;
  const int rows = (target.Height() + TileHeight - 1) / TileHeight;
  std::vector<std::vector<const Shape*>> tiles(columns * rows);
  std::vector<std::uint64_t> looks(columns * rows, background);
  for (const Shape& shape : shapes) {
    if (shape.box.IsEmpty()) continue;
    const std::uint64_t own = memory ? shape.Looks() : 0;
    const std::uint64_t hash = shape.mask < 0 ? own : MixLooks(own, masks[shape.mask].looks);
    for (int row = shape.box.top / TileHeight; row <= (shape.box.bottom - 1) / TileHeight; ++row)
      for (int column = shape.box.left / TileWidth; column <= (shape.box.right - 1) / TileWidth; ++column) {
        const int tile = row * columns + column;
        tiles[tile].push_back(&shape);
        looks[tile] = MixLooks(looks[tile], hash);
      }
  }

  const bool known = memory && memory->size() == looks.size();
  std::vector<int> changed;
  PixelBox box{target.Width(), target.Height(), 0, 0};
  const auto boxOf = [&](int tile) {
    const int x = tile % columns * TileWidth, y = tile / columns * TileHeight;
    return PixelBox{x, y, std::min(x + TileWidth, target.Width()), std::min(y + TileHeight, target.Height())};
  };
  for (int i = 0; i < columns * rows; ++i) {
    if (known && (*memory)[i] == looks[i]) continue;
    changed.push_back(i);
    const PixelBox tile = boxOf(i);
    box = {std::min(box.left, tile.left), std::min(box.top, tile.top), std::max(box.right, tile.right),
           std::max(box.bottom, tile.bottom)};
  }
  DoInParallel(static_cast<int>(changed.size()), [&](int i) {
    const PixelBox tile = boxOf(changed[i]);
    const auto& here = tiles[changed[i]];
    const auto hiding = std::find_if(here.rbegin(), here.rend(), [&](const Shape* s) { return Hides(*s, tile); });
    if (hiding == here.rend())
      for (int y = tile.top; y < tile.bottom; ++y)
        std::fill_n(target.ColorRow(y) + tile.left, tile.Width(), background);
    for (auto shape = hiding == here.rend() ? here.begin() : hiding.base() - 1; shape != here.end(); ++shape)
      DrawShape(target, **shape, masks, tile);
  });
  if (memory) *memory = std::move(looks);
  if (!changed.empty()) target.Changed();
  return changed.empty() ? PixelBox{} : box;
}

}  // namespace Engine
