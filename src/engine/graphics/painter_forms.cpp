/*
 * Builds plain forms from what `Placing` and `DrawTriangles` offer. Filled and stroked boxes both
 * go through `DrawRing`, where a width of 0 means filled: a sharp one becomes a single plain
 * rectangle, others are put together from the parts of a box texture. Lines become strips of
 * triangles whose outer bands fade to nothing, since `DrawTriangles` doesn't smooth edges.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/graphics/box_texture.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/placing.h"
#include "engine/graphics/texture.h"

namespace Engine {

void Painter::FillRect(const Rect& rect, Color color) { FillBox(rect, 0, color); }

void Painter::FillRect(const Rect& rect, Color bottom, Color top) {
  const Vec2 low = rect.Min(), high = rect.Max();
  const Vertex vertices[] = {
      {low, {}, bottom}, {{high.x, low.y}, {}, bottom}, {high, {}, top}, {{low.x, high.y}, {}, top}};
  // Both halves share the diagonal from 0 to 2 and their colours fit, so `DrawTriangles` makes one
  // shape of them.
  const std::uint16_t indices[] = {0, 1, 2, 0, 2, 3};
  DrawTriangles(nullptr, vertices, indices);
}

void Painter::FillRect(const Rect& rect, Color color, const Look& look) {
  if (look.gradient == Look::Gradient::None) return FillRect(rect, color);
  if (color.a * state.alpha <= 0 || !IsSeen(rect)) return;
  Placing placing(*this, rect);
  placing.SetPaint(nullptr, color, look);
  placing.DrawPlain({0, 0, placing.width, placing.height});
}

void Painter::FillBox(const Rect& rect, float radius, Color color) { DrawRing(rect, radius, 0, color); }

void Painter::StrokeBox(const Rect& rect, float radius, float width, Color color) {
  // A width of 0 would fill the box in `DrawRing`.
  if (width > 0) DrawRing(rect, radius, width, color);
}

void Painter::DrawRing(const Rect& rect, float radius, float width, Color color) {
  if (color.a * state.alpha <= 0 || rect.width <= 0 || rect.height <= 0 || !IsSeen(rect)) return;
  Placing placing(*this, rect);
  // Written so that sizes which are not a number end here too.
  if (!(placing.width > 0 && placing.height > 0)) return;
  const Vec2 scale = PixelsPerUnit();
  // One factor for both directions, the geometric mean: scales of 1 and 4 give 2.
  const float pixels = std::sqrt(scale.x * scale.y), half = std::min(placing.width, placing.height) / 2;
  float line = width * pixels;
  // A line as thick as half the shorter side leaves no hole, so the box is filled.
  if (line >= half) line = 0;
  const float round = std::min(std::max(radius, 0.f) * pixels, half);
  if (placing.isSharp && round == 0 && line == 0) {
    placing.SetPaint(nullptr, color, {});
    return placing.DrawPlain({0, 0, placing.width, placing.height});
  }

  const BoxTexture box = BoxTexture::Of(round, line);
  placing.SetPaint(box.texture, color, {});
  // The texture's corners, but never more than half of the rectangle.
  const float corner = std::min(box.corner / box.scale, half), texels = corner * box.scale, edge = 1 / box.scale;
  const float last = static_cast<float>(box.texture->Width());
  struct Part {
    float from, to, texelFrom, texelTo;
  };
  // Cuts one direction into start, middle and end. With a length of 100, a corner of 8, a scale of
  // 1 and a texture 19 wide, they go from -1 to 8, 8 to 92 and 92 to 101, and show the texels 0 to
  // 9, 9.5 alone, and 10 to 19. So the corners keep their shape and only the middle is stretched.
  const auto parts = [&](float length) {
    return std::array<Part, 3>{{{-edge, corner, 0, 1 + texels},
                                {corner, length - corner, last / 2, last / 2},
                                {length - corner, length + edge, last - 1 - texels, last}}};
  };
  const auto columns = parts(placing.width), rows = parts(placing.height);
  for (const Part& row : rows)
    for (const Part& column : columns) {
      const Rect place{column.from, row.from, column.to - column.from, row.to - row.from};
      // The middle needs no texture; in a ring it stays empty.
      const bool isMiddle = &row == &rows[1] && &column == &columns[1];
      if (!isMiddle)
        placing.Draw(place, {column.texelFrom, row.texelFrom, column.texelTo - column.texelFrom,
                             row.texelTo - row.texelFrom});
      else if (line == 0)
        placing.DrawPlain(place);
    }
}

void Painter::DrawLine(std::span<const Vec2> points, std::span<const float> widths, std::span<const Color> colors) {
  if (points.size() < 2 || widths.empty() || colors.empty()) return;
  // One pixel in units of the current space; the lower limit avoids a division by 0.
  const float feather = 1 / std::max(std::max(PixelsPerUnit().x, PixelsPerUnit().y), 1e-6f);
  std::vector<Vertex> vertices;
  std::vector<std::uint16_t> indices;
  // Each point takes four vertices, and 64000 of them still fit 16-bit indices. Points after that
  // aren't drawn.
  const std::size_t count = std::min<std::size_t>(points.size(), 16000);
  for (std::size_t i = 0; i < count; ++i) {
    const auto unit = [](Vec2 v) { return v.Length() > 0 ? v / v.Length() : Vec2{}; };
    // At the first point `into` is zero and at the last one `out` is, so the ends follow their
    // only segment.
    const Vec2 into = unit(points[i] - points[i ? i - 1 : 0]),
               out = unit(points[std::min(i + 1, count - 1)] - points[i]);
    const Vec2 along = unit(into + out), normal{-along.y, along.x};
    // Joints are as wide as the line, but sharp turns don't shoot out.
    const Vec2 side = i && i + 1 < count ? into : along;
    // In a right-angled turn this is 0.71, and the joint gets 1.41 times as wide to keep the
    // line's own width. The limit of 0.4 stops that at 2.5 times.
    const float bend = std::max(std::abs(side.x * along.x + side.y * along.y), 0.4f);
    const float half = widths[std::min(i, widths.size() - 1)] / 2 / bend;
    const Color color = colors[std::min(i, colors.size() - 1)], clear = color.WithAlpha(0);
    const float core = std::max(half - feather / 2, 0.f), rim = half + feather / 2;
    for (const auto& [reach, shown] : {std::pair(-rim, clear), {-core, color}, {core, color}, {rim, clear}})
      vertices.push_back({points[i] + normal * reach, {}, shown});
    if (i == 0) continue;
    // The last eight vertices are the four of the point before and the four of this one; three
    // bands join them.
    const int first = static_cast<int>(vertices.size()) - 8;
    for (int k = 0; k < 3; ++k)
      for (const int corner : {0, 1, 5, 0, 5, 4}) indices.push_back(static_cast<std::uint16_t>(first + k + corner));
  }
  DrawTriangles(nullptr, vertices, indices);
}

}  // namespace Engine
