#include "engine/graphics/draw_list.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>
#include <utility>

#include "engine/graphics/texture.h"
#include "engine/graphics/workers.h"

namespace Engine {
namespace {

/// One core draws a tile at a time; of a tile only those cells that changed, for a snowflake is small.
constexpr int CellWidth = 45, CellHeight = 16, CellsPerSide = 4;
constexpr int TileWidth = CellWidth * CellsPerSide, TileHeight = CellHeight * CellsPerSide;

int Columns(const Texture& target) { return (target.Width() + TileWidth - 1) / TileWidth; }
int Rows(const Texture& target) { return (target.Height() + TileHeight - 1) / TileHeight; }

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

using Shapes = std::span<const Shape* const>;

void CopyPart(Texture& to, const Texture& from, const PixelBox& part) {
  for (int y = part.top; y < part.bottom; ++y)
    std::copy_n(from.ColorRow(y) + part.left, part.Width(), to.ColorRow(y) + part.left);
}

void FillPart(Texture& target, std::uint32_t color, const PixelBox& part) {
  for (int y = part.top; y < part.bottom; ++y) std::fill_n(target.ColorRow(y) + part.left, part.Width(), color);
}

/// Whether the ground still looks so in this part; from now on it is known to.
bool IsKept(Ground& ground, const std::vector<std::uint64_t>& looks, int cellColumns, const PixelBox& part) {
  bool isKept = true;
  for (int row = part.top / CellHeight; row <= (part.bottom - 1) / CellHeight; ++row)
    for (int column = part.left / CellWidth; column <= (part.right - 1) / CellWidth; ++column) {
      const int cell = row * cellColumns + column;
      isKept = std::exchange(ground.looks[cell], looks[cell]) == looks[cell] && isKept;
    }
  return isKept;
}

/// `drawBelow` is called unless the shapes hide what lies there.
template <class F>
void DrawPart(Texture& target, Shapes shapes, const std::vector<CoverMask>& masks, const PixelBox& part,
              F&& drawBelow) {
  const auto hiding = std::find_if(shapes.rbegin(), shapes.rend(), [&](const Shape* s) { return Hides(*s, part); });
  if (hiding == shapes.rend()) drawBelow();
  for (auto shape = hiding == shapes.rend() ? shapes.begin() : hiding.base() - 1; shape != shapes.end(); ++shape)
    DrawShape(target, **shape, masks, part);
}

/// The changed cells of a tile as few boxes, counted in cells: all of it, or what lies side by side in a row.
std::vector<PixelBox> ChangedParts(const PixelBox& tile,
                                   const std::function<bool(int column, int row)>& isChanged) {
  std::vector<PixelBox> parts;
  int count = 0;
  for (int row = tile.top; row < tile.bottom; ++row)
    for (int column = tile.left; column < tile.right; ++column) {
      if (!isChanged(column, row)) continue;
      ++count;
      if (!parts.empty() && parts.back().top == row && parts.back().right == column)
        ++parts.back().right;
      else
        parts.push_back({column, row, column + 1, row + 1});
    }
  if (count == tile.Width() * tile.Height()) return {tile};
  return parts;
}

bool IsWhole(float f) { return std::abs(f - std::round(f)) < 0.01f; }

}  // namespace

int TileCount(const Texture& target) { return Columns(target) * Rows(target); }

PixelBox TileBox(const Texture& target, int tile) {
  const int x = tile % Columns(target) * TileWidth, y = tile / Columns(target) * TileHeight;
  return {x, y, std::min(x + TileWidth, target.Width()), std::min(y + TileHeight, target.Height())};
}

bool IsTileChanged(const Texture& target, int tile, const std::vector<std::uint64_t>& before,
                   const std::vector<std::uint64_t>& now) {
  if (before.size() != now.size()) return true;
  const int columns = Columns(target);
  const int first = (tile / columns * columns * CellsPerSide + tile % columns) * CellsPerSide;
  for (int row = 0; row < CellsPerSide; ++row) {
    const int cell = first + row * columns * CellsPerSide;
    if (!std::equal(&now[cell], &now[cell] + CellsPerSide, &before[cell])) return true;
  }
  return false;
}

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

const std::vector<std::uint64_t>& DrawList::Looks() {
  looks.reserve(shapes.size());
  for (std::size_t i = looks.size(); i < shapes.size(); ++i)
    looks.push_back(MixLooks(shapes[i].Looks(), shapes[i].mask < 0 ? 0 : masks[shapes[i].mask].looks));
  return looks;
}

std::uint64_t DrawList::LooksWithoutDecoration() {
  const auto& known = Looks();
  std::uint64_t all = 0;
  for (std::size_t i = 0; i < shapes.size(); ++i)
    if (!shapes[i].decorates) all = MixLooks(all, known[i]);
  return all;
}

std::vector<PixelBox> DrawList::DrawInto(Texture& target, std::uint32_t background,
                                         std::vector<std::uint64_t>* memory, Ground* ground) {
  MakePictures();

  const int columns = Columns(target), rows = Rows(target);
  const int cellColumns = columns * CellsPerSide;
  std::vector<std::vector<const Shape*>> tiles(columns * rows);
  std::vector<std::uint64_t> cells(tiles.size() * CellsPerSide * CellsPerSide, background);
  const auto decorates = [](const Shape& shape) { return shape.decorates; };
  const bool fades = ground && fadingFrom < shapes.size();
  const Shape* const groundEnd = fades    ? &shapes[fadingFrom]
                                 : ground ? std::find_if(shapes.data(), shapes.data() + shapes.size(), decorates)
                                          : nullptr;
  std::vector<std::uint64_t> groundLooks;
  if (memory) Looks();
  for (const Shape& shape : shapes) {
    if (&shape == groundEnd) groundLooks = cells;
    const PixelBox& box = shape.box;
    if (box.IsEmpty()) continue;
    for (int row = box.top / TileHeight; row <= (box.bottom - 1) / TileHeight; ++row)
      for (int column = box.left / TileWidth; column <= (box.right - 1) / TileWidth; ++column)
        tiles[row * columns + column].push_back(&shape);
    if (!memory) continue;
    for (int row = box.top / CellHeight; row <= (box.bottom - 1) / CellHeight; ++row)
      for (int column = box.left / CellWidth; column <= (box.right - 1) / CellWidth; ++column) {
        std::uint64_t& cell = cells[row * cellColumns + column];
        cell = MixLooks(cell, looks[&shape - shapes.data()]);
      }
  }

  const bool known = memory && memory->size() == cells.size();
  const auto isChanged = [&](int column, int row) {
    const int cell = row * cellColumns + column;
    return !known || (*memory)[cell] != cells[cell];
  };
  const PixelBox whole{0, 0, target.Width(), target.Height()};
  std::vector<PixelBox> changed;
  struct Part {
    int tile;
    std::size_t first, end;  // of what changed
  };
  std::vector<Part> parts;
  for (int i = 0; i < columns * rows; ++i) {
    const int x = i % columns * CellsPerSide, y = i / columns * CellsPerSide;
    const std::size_t first = changed.size();
    for (const PixelBox& cells : ChangedParts({x, y, x + CellsPerSide, y + CellsPerSide}, isChanged)) {
      const PixelBox box = PixelBox{cells.left * CellWidth, cells.top * CellHeight, cells.right * CellWidth,
                                    cells.bottom * CellHeight}
                               .And(whole);
      if (!box.IsEmpty()) changed.push_back(box);  // else it lies beyond the target's edge
    }
    if (changed.size() > first) parts.push_back({i, first, changed.size()});
  }
  long area = 0;
  for (const PixelBox& box : changed) area += static_cast<long>(box.Width()) * box.Height();
  const long wholeArea = static_cast<long>(target.Width()) * target.Height();
  if (ground && groundLooks.empty()) *ground = {};          // nothing moves over it any more
  if (!fades && area > wholeArea / 4) groundLooks.clear();  // where much moves, little could be kept
  if (!groundLooks.empty() && (!ground->picture || ground->picture->Width() != target.Width() ||
                               ground->picture->Height() != target.Height())) {
    ground->picture = std::make_unique<Texture>(target.Width(), target.Height());
    ground->looks.assign(groundLooks.size(), 0);
  }
  const auto drawAll = [&](const PixelBox& box, Shapes all) {
    DrawPart(target, all, masks, box, [&] { FillPart(target, background, box); });
  };
  const auto takeGround = [&](const PixelBox& box, Shapes below) {
    if (IsKept(*ground, groundLooks, cellColumns, box)) return CopyPart(target, *ground->picture, box);
    drawAll(box, below);
    CopyPart(*ground->picture, target, box);
  };
  const auto draw = [&](int i) {
    const Shapes all = tiles[parts[i].tile];
    const auto split = groundLooks.empty() ? all.begin() : std::lower_bound(all.begin(), all.end(), groundEnd);
    const Shapes below(all.begin(), split), above(split, all.end());
    for (std::size_t k = parts[i].first; k < parts[i].end; ++k) {
      const PixelBox& box = changed[k];
      if (groundLooks.empty())
        drawAll(box, all);
      else
        DrawPart(target, above, masks, box, [&] { takeGround(box, below); });
    }
  };
  // For a few snowflakes or one small button it doesn't pay to wake the other cores.
  if (area < (groundLooks.empty() ? wholeArea / 64 : wholeArea / 4))
    for (int i = 0; i < static_cast<int>(parts.size()); ++i) draw(i);
  else
    DoInParallel(static_cast<int>(parts.size()), draw);
  if (memory) *memory = std::move(cells);
  if (!changed.empty()) target.Changed();
  return changed;
}

}  // namespace Engine
