/*
 * Records drawing calls as shapes in a list and puts them on the target only in `Finish`.
 * `SetView`, `SetSpace`, `Move` and `Clip` change nothing but the painter's own state; a shape
 * takes its place, alpha, mask and clip box from there at the moment it is recorded, so later
 * changes don't reach it. `DrawTriangles` turns corners into target pixels, joins two triangles to
 * one shape where they form a parallelogram, and describes colours and texels as linear functions
 * of the pixel.
 */
#include "engine/graphics/painter.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/card.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/placing.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

// Alpha lies in the highest byte, then red, green and blue. Adding a half before the cast rounds
// to the nearest value.
std::uint32_t Packed(Color c) {
  const Tint t = Tint::Of(c, 1);
  const auto byte = [](float f) { return static_cast<std::uint32_t>(f + 0.5f); };
  return byte(t.a) << 24 | byte(t.r) << 16 | byte(t.g) << 8 | byte(t.b);
}

// Infinite or huge lengths are cut to a million first, as they wouldn't fit an int.
int Pixel(float f) { return static_cast<int>(std::lround(std::clamp(f, -1e6f, 1e6f))); }

}  // namespace

Painter::Painter(Texture& target, Color background, Memory* memory)
    : target(target), memory(memory), background(background), list(std::make_unique<DrawList>()) {
  state.right = target.Width();
  state.bottom = target.Height();
  // `Finish` ends the frame that begins here.
  if (memory) memory->BeginFrame();
}

// Stands here because the header only declares `DrawList`, and the `unique_ptr` needs the whole
// type to delete it. Shapes that no `Finish` has drawn are dropped.
Painter::~Painter() = default;

void Painter::Finish() {
  if (memory) memory->EndFrame(list->LooksWithoutDecoration());
  // The card comes first; when there is none, or its `Draw` returns false, the list is drawn into
  // the target here. Shapes point to their textures, so those must live until now.
  if (!memory || !memory->card || !memory->card->Draw(*list, target, Packed(background), memory->tiles)) {
    auto changed = list->DrawInto(target, Packed(background), memory ? &memory->tiles : nullptr,
                                  memory ? &memory->ground : nullptr);
    if (memory) memory->changed = std::move(changed);
  }
  *list = {};
}

void Painter::SetView(const Transform2D& to, const Rect& part) {
  // Everything starts anew: alpha, masks and saved states too. A `Kept` from before finds nothing
  // to go back to. `part` is in target pixels and is cut to the target.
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

// The earliest call wins: after one at 40 shapes, another at 55 changes nothing.
void Painter::KeepBelow() { list->fadingFrom = std::min(list->fadingFrom, list->shapes.size()); }

void Painter::SetPlace(const Transform2D& toPixels) {
  // The same place again keeps its `rests`, without asking the memory. Without a memory everything
  // counts as resting.
  if (toPixels == state.toPixels) return;
  state.toPixels = toPixels;
  state.rests = !memory || memory->WasThere(toPixels);
}
// The right one applies first: from the object to the world, then to the pixels. This starts from
// the view and forgets earlier moves, while `Move` builds on the current space.
void Painter::SetSpace(const Transform2D& toWorld) { SetPlace(fromWorld * toWorld); }
void Painter::Move(const Transform2D& inner) { SetPlace(state.toPixels * inner); }

void Painter::Clip(const Rect& rect) {
  // The clip box can only shrink, and it has whole pixels: 10.4 to 20.6 becomes 10 to 21.
  const Rect box = Around(state.toPixels, rect);
  state.left = std::max(state.left, Pixel(box.x));
  state.top = std::max(state.top, Pixel(box.y));
  state.right = std::min(state.right, Pixel(box.x + box.width));
  state.bottom = std::min(state.bottom, Pixel(box.y + box.height));
}

bool Painter::IsSeen(const Rect& rect) const {
  const Rect box = Around(state.toPixels, rect);
  // The clip box has to be checked for itself: one with left 50 and right 40 would still seem to
  // meet a rectangle from 0 to 100.
  return box.x < state.right && box.x + box.width > state.left && box.y < state.bottom &&
         box.y + box.height > state.top && state.left < state.right && state.top < state.bottom;
}

Vec2 Painter::PixelsPerUnit() const {
  const Transform2D& m = state.toPixels;
  return {m.b == 0 ? std::abs(m.a) : std::hypot(m.a, m.b), m.c == 0 ? std::abs(m.d) : std::hypot(m.c, m.d)};
}

Vec2 Painter::OnPixel(Vec2 point) const {
  const Transform2D& m = state.toPixels;
  // Going back from the pixels divides by `a` and `d`. With a scale of 2 and a shift of 0.5, the
  // point 3 lies at 6.5, is rounded to 7 and comes back as 3.25.
  if (!state.rests || m.b != 0 || m.c != 0 || m.a == 0 || m.d == 0) return point;
  const Vec2 pixel = m.Apply(point);
  return {(std::round(pixel.x) - m.tx) / m.a, (std::round(pixel.y) - m.ty) / m.d};
}

// Triangles

namespace {

using Vertex = Painter::Vertex;

/// A linear function of the target's pixels.
struct Plane {
  // The value at a pixel is `start` + `x` times its column + `y` times its row.
  float x, y, start;
};

/// Three corners on the target, to tell how something runs from one to the others.
struct Corners {
  Vec2 a, toB, toC;
  // Twice the area of the triangle, negative when the corners go round the other way; the sign
  // cancels out in `Through`.
  float area;

  Corners(Vec2 a, Vec2 b, Vec2 c) : a(a), toB(b - a), toC(c - a), area(toB.x * toC.y - toB.y * toC.x) {}
  // Solves for the slopes that give the three values at the three corners; the area must not be 0.
  // With corners (0, 0), (10, 0), (0, 10) and the values 0, 1, 0 the area is 100, `x` is 0.1 and
  // `y` is 0.
  Plane Through(float atA, float atB, float atC) const {
    const float b = atB - atA, c = atC - atA;
    const float x = (b * toC.y - c * toB.y) / area, y = (c * toB.x - b * toC.x) / area;
    return {x, y, atA - a.x * x - a.y * y};
  }
};

/// Is `d` where a parallelogram with the corner `a` between `b` and `c` has its last one, in every respect?
bool IsOpposite(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
  // In a parallelogram a + d = b + c. Texels and colours must fit as well, because the planes
  // through three corners serve the fourth too.
  const auto fits = [](float a, float b, float c, float d) { return std::abs(a + d - b - c) < 1e-3f; };
  const auto near = [&](Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    return fits(a.x, b.x, c.x, d.x) && fits(a.y, b.y, c.y, d.y);
  };
  return near(a.position, b.position, c.position, d.position) && near(a.texel, b.texel, c.texel, d.texel) &&
         fits(a.color.r, b.color.r, c.color.r, d.color.r) && fits(a.color.g, b.color.g, c.color.g, d.color.g) &&
         fits(a.color.b, b.color.b, c.color.b, d.color.b) && fits(a.color.a, b.color.a, c.color.a, d.color.a);
}

/// The two halves of a letter or a picture are drawn as one. Turns the first three indices so that the corner that
/// only they have comes first, and gives the one that completes them; -1 when the triangles don't belong together.
int FindFourth(std::span<const Vertex> vertices, std::uint16_t (&first)[3], const std::uint16_t* second) {
  // Exactly one index of the second triangle may be new. A second new one sets a value beyond 16
  // bits, which is turned down below. For 0, 1, 2 and 0, 2, 3 the fourth is 3, and the first three
  // are turned to 1, 2, 0.
  int fourth = -1;
  for (int i = 0; i < 3; ++i)
    if (std::find(first, first + 3, second[i]) == first + 3) fourth = fourth < 0 ? second[i] : 1 << 16;
  if (fourth < 0 || fourth >= 1 << 16) return -1;
  while (std::find(second, second + 3, first[0]) != second + 3) std::rotate(first, first + 1, first + 3);
  // Even when this fails, the turned indices still name the same triangle.
  return IsOpposite(vertices[first[0]], vertices[first[1]], vertices[first[2]], vertices[fourth]) ? fourth : -1;
}

}  // namespace

void Painter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                            std::span<const std::uint16_t> indices, const Look& look) {
  Shape shape;
  shape.texture = texture;
  shape.edition = texture ? texture->Edition() : 0;
  shape.mask = state.mask;
  shape.decorates = state.decorates;
  shape.tone = look.tone;
  shape.adds = look.adds;
  // One or two indices left over at the end are ignored. Indices aren't checked against the number
  // of vertices.
  for (std::size_t i = 0; i + 3 <= indices.size(); i += 3) {
    std::uint16_t corner[3] = {indices[i], indices[i + 1], indices[i + 2]};
    const int fourth = i + 6 <= indices.size() ? FindFourth(vertices, corner, &indices[i + 3]) : -1;
    const Vertex &a = vertices[corner[0]], &b = vertices[corner[1]], &c = vertices[corner[2]];
    const Corners corners(state.toPixels.Apply(a.position), state.toPixels.Apply(b.position),
                          state.toPixels.Apply(c.position));
    // Skips the second half, also when the pair is too flat to be drawn.
    if (fourth >= 0) i += 3;
    // `Through` would divide by this.
    if (std::abs(corners.area) < 1e-6f) continue;

    shape.corners[0] = corners.a;
    shape.corners[1] = state.toPixels.Apply(b.position);
    // Corners go around the outline, so the fourth stands between `b` and `c`.
    shape.corners[fourth < 0 ? 2 : 3] = state.toPixels.Apply(c.position);
    if (fourth >= 0) shape.corners[2] = state.toPixels.Apply(vertices[fourth].position);
    shape.cornerCount = fourth < 0 ? 3 : 4;

    const Tint tints[3] = {Tint::Of(a.color, state.alpha), Tint::Of(b.color, state.alpha),
                           Tint::Of(c.color, state.alpha)};
    shape.runs = tints[0] != tints[1] || tints[0] != tints[2];
    shape.tint = tints[0];
    // The same `shape` serves all rounds of the loop, so slopes of the one before must go.
    shape.tintX = shape.tintY = {};
    if (shape.runs) {
      for (float Tint::*part : {&Tint::r, &Tint::g, &Tint::b, &Tint::a}) {
        const Plane plane = corners.Through(tints[0].*part, tints[1].*part, tints[2].*part);
        // From here on `tint` is the value at the target's origin, no longer that of a corner.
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
