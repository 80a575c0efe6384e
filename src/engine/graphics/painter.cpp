#include "engine/graphics/painter.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/placing.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

std::uint32_t Packed(Color c) {
  const Tint t = Tint::Of(c, 1);
  const auto byte = [](float f) { return static_cast<std::uint32_t>(f + 0.5f); };
  return byte(t.a) << 24 | byte(t.r) << 16 | byte(t.g) << 8 | byte(t.b);
}

/// Where the corners of a rectangle lie.
Rect Around(const Transform2D& m, const Rect& rect) {
  const Vec2 middle = m.Apply(rect.Center());
  const float x = (std::abs(m.a) * rect.width + std::abs(m.c) * rect.height) / 2;
  const float y = (std::abs(m.b) * rect.width + std::abs(m.d) * rect.height) / 2;
  return {middle.x - x, middle.y - y, 2 * x, 2 * y};
}

int Pixel(float f) { return static_cast<int>(std::lround(std::clamp(f, -1e6f, 1e6f))); }

}  // namespace

Painter::Painter(Texture& target, Color background, Memory* memory)
    : target(target), memory(memory), background(background), list(std::make_unique<DrawList>()) {
  state.right = target.Width();
  state.bottom = target.Height();
  if (memory) memory->BeginFrame();
}

Painter::~Painter() = default;

void Painter::Finish() {
  const PixelBox changed = list->DrawInto(target, Packed(background), memory ? &memory->tiles : nullptr);
  if (memory) memory->changed = changed;
  list->shapes.clear();
  list->masks.clear();
}

void Painter::SetView(const Transform2D& to, const Rect& part) {
  saved.clear();
  state = {};
  state.left = std::max(Pixel(part.x), 0);
  state.top = std::max(Pixel(part.y), 0);
  state.right = std::min(Pixel(part.x + part.width), target.Width());
  state.bottom = std::min(Pixel(part.y + part.height), target.Height());
  fromWorld = to;
  SetPlace(to);
}

void Painter::Restore() {
  if (saved.empty()) return;
  state = saved.back();
  saved.pop_back();
}

void Painter::SetPlace(const Transform2D& toPixels) {
  if (toPixels == state.toPixels) return;
  state.toPixels = toPixels;
  state.rests = !memory || memory->WasThere(toPixels);
}
void Painter::SetSpace(const Transform2D& toWorld) { SetPlace(fromWorld * toWorld); }
void Painter::Move(const Transform2D& inner) { SetPlace(state.toPixels * inner); }

void Painter::Clip(const Rect& rect) {
  const Rect box = Around(state.toPixels, rect);
  state.left = std::max(state.left, Pixel(box.x));
  state.top = std::max(state.top, Pixel(box.y));
  state.right = std::min(state.right, Pixel(box.x + box.width));
  state.bottom = std::min(state.bottom, Pixel(box.y + box.height));
}

bool Painter::IsSeen(const Rect& rect) const {
  const Rect box = Around(state.toPixels, rect);
  return box.x < state.right && box.x + box.width > state.left && box.y < state.bottom &&
         box.y + box.height > state.top && state.left < state.right && state.top < state.bottom;
}

Vec2 Painter::PixelsPerUnit() const {
  const Transform2D& m = state.toPixels;
  return {m.b == 0 ? std::abs(m.a) : std::hypot(m.a, m.b), m.c == 0 ? std::abs(m.d) : std::hypot(m.c, m.d)};
}

Vec2 Painter::OnPixel(Vec2 point) const {
  const Transform2D& m = state.toPixels;
  if (!state.rests || m.b != 0 || m.c != 0 || m.a == 0 || m.d == 0) return point;
  const Vec2 pixel = m.Apply(point);
  return {(std::round(pixel.x) - m.tx) / m.a, (std::round(pixel.y) - m.ty) / m.d};
}

// Triangles

namespace {

/// The linear function with these values at three points; false when they lie in one line.
struct Plane {
  float x, y, start;
};
struct Corners {
  Vec2 a, toB, toC;
  float area;

  Plane Through(float atA, float atB, float atC) const {
    const float b = atB - atA, c = atC - atA;
    const float x = (b * toC.y - c * toB.y) / area, y = (c * toB.x - b * toC.x) / area;
    return {x, y, atA - a.x * x - a.y * y};
  }
};

bool IsSame(const Painter::Vertex& a, const Painter::Vertex& b) { return a.color == b.color; }

/// Does `d` complete the triangle to a parallelogram, in place and texture?
bool Completes(const Painter::Vertex& a, const Painter::Vertex& b, const Painter::Vertex& c,
               const Painter::Vertex& d) {
  const auto near = [](Vec2 p, Vec2 q) { return std::abs(p.x - q.x) < 1e-3f && std::abs(p.y - q.y) < 1e-3f; };
  return near(a.position + c.position, b.position + d.position) && near(a.texel + c.texel, b.texel + d.texel) &&
         IsSame(a, d);
}

}  // namespace

void Painter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                            std::span<const std::uint16_t> indices, const Look& look) {
  Shape shape;
  shape.texture = texture;
  shape.edition = texture ? texture->Edition() : 0;
  shape.mask = state.mask;
  shape.tone = look.tone;
  shape.adds = look.adds;
  for (std::size_t i = 0; i + 3 <= indices.size(); i += 3) {
    const Vertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]], &c = vertices[indices[i + 2]];
    const Vec2 at[3] = {state.toPixels.Apply(a.position), state.toPixels.Apply(b.position),
                        state.toPixels.Apply(c.position)};
    Corners corners{at[0], at[1] - at[0], at[2] - at[0], 0};
    corners.area = corners.toB.x * corners.toC.y - corners.toB.y * corners.toC.x;
    if (std::abs(corners.area) < 1e-6f) continue;

    const bool isPlain = IsSame(a, b) && IsSame(a, c);
    std::copy_n(at, 3, shape.corners);
    shape.cornerCount = 3;
    // Two halves of a letter or picture are drawn as one: a b c, a c d.
    if (isPlain && i + 6 <= indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2] &&
        Completes(a, b, c, vertices[indices[i + 5]])) {
      shape.corners[3] = state.toPixels.Apply(vertices[indices[i + 5]].position);
      shape.cornerCount = 4;
      i += 3;
    }

    const Tint tints[3] = {Tint::Of(a.color, state.alpha), Tint::Of(b.color, state.alpha),
                           Tint::Of(c.color, state.alpha)};
    shape.runs = !isPlain;
    shape.tint = tints[0];
    if (shape.runs) {
      for (float Tint::*part : {&Tint::r, &Tint::g, &Tint::b, &Tint::a}) {
        const Plane plane = corners.Through(tints[0].*part, tints[1].*part, tints[2].*part);
        shape.tint.*part = plane.start;
        shape.tintX.*part = plane.x;
        shape.tintY.*part = plane.y;
      }
    }
    if (texture) {
      const Plane u = corners.Through(a.texel.x, b.texel.x, c.texel.x);
      const Plane v = corners.Through(a.texel.y, b.texel.y, c.texel.y);
      shape.SetTexels({u.x, v.x, u.y, v.y, u.start, v.start});
    }
    shape.SetBox({state.left, state.top, state.right, state.bottom});
    if (!shape.box.IsEmpty()) list->shapes.push_back(shape);
  }
}

}  // namespace Engine
