#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/look.h"

namespace Engine {

class Texture;

/// A stretch of pixels: from `left` up to, but not including, `right`; rows count downwards.
struct PixelBox {
  int left = 0, top = 0, right = 0, bottom = 0;

  int Width() const { return right - left; }
  int Height() const { return bottom - top; }
  bool IsEmpty() const { return left >= right || top >= bottom; }
  PixelBox And(const PixelBox& o) const {
    return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
  }
  bool operator==(const PixelBox&) const = default;
};

/// Red, green, blue, alpha from 0 to 255; the colour is multiplied by its alpha.
struct Tint {
  float r = 0, g = 0, b = 0, a = 0;

  static Tint Of(Color c, float alpha) {
    const float a = std::min(std::max(c.a * alpha, 0.f), 1.f) * 255;
    return {std::min(std::max(c.r, 0.f), 1.f) * a, std::min(std::max(c.g, 0.f), 1.f) * a,
            std::min(std::max(c.b, 0.f), 1.f) * a, a};
  }
  Tint operator+(Tint o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  Tint operator-(Tint o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  Tint operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  bool operator==(const Tint&) const = default;
};

/// The smallest thing that is drawn: a triangle or a parallelogram on the target's pixels.
struct Shape {
  const Texture* texture = nullptr;
  std::uint64_t edition = 0;
  /// From the target's pixels to those of the texture.
  Transform2D texel;
  /// The colour at pixel 0, 0 and how it changes from there.
  Tint tint, tintX, tintY;
  Vec2 corners[4];
  PixelBox box;
  std::int32_t mask = -1;
  std::uint8_t cornerCount = 0;
  Look::Tone tone{};
  bool adds = false;
  bool runs = false;       // the colour changes
  bool copies = false;     // pixels of the texture lie exactly on those of the target
  bool upright = false;    // fills its box
  bool decorates = false;  // see `Painter::Decorate`

  /// Where the texture lies: see `texel`.
  void SetTexels(const Transform2D& texelOfPixel);
  /// To be called when the corners stand; nothing is drawn outside of `clip`.
  void SetBox(const PixelBox& clip);
  void Shift(int x, int y);
  /// The same number for two shapes that look alike; without their masks.
  std::uint64_t Looks() const;
};

std::uint64_t MixLooks(std::uint64_t looks, std::uint64_t with);

/// What a stretch of the target is multiplied with. Outside of its box a hole lets everything through, another
/// mask nothing (which the shapes' boxes see to).
struct CoverMask {
  std::shared_ptr<const Texture> cover;
  PixelBox box;
  bool hole = false;
  int next = -1;
  std::uint64_t looks = 0;
};

/// The picture below what moves over it, as far as it was needed.
struct Ground {
  std::unique_ptr<Texture> picture;
  /// What each part of it looks like.
  std::vector<std::uint64_t> looks;
};

/// Everything that a painter was told, in order.
struct DrawList {
  std::vector<Shape> shapes;
  std::vector<CoverMask> masks;
  /// Pictures whose pixels are still to be made.
  std::vector<std::function<void()>> pending;
  /// From this shape on something fades over all that lies below; see `Painter::KeepBelow`.
  std::size_t fadingFrom = std::numeric_limits<std::size_t>::max();

  void MakePictures();
  /// What each shape looks like, with its mask.
  const std::vector<std::uint64_t>& Looks();
  /// The same number as long as nothing but decoration moves.
  std::uint64_t LooksWithoutDecoration();
  /// Draws it all, on several cores. With `memory`, which belongs to the target, only what looks different from
  /// the last time; gives the boxes that changed. With a `ground`, what lies below the decoration is kept there,
  /// for frames in which little else moves; or what lies below something that fades.
  std::vector<PixelBox> DrawInto(Texture& target, std::uint32_t background,
                                 std::vector<std::uint64_t>* memory = nullptr, Ground* ground = nullptr);

 private:
  std::vector<std::uint64_t> looks;
};

// A target is drawn in parts, each on its own.
int TileCount(const Texture& target);
PixelBox TileBox(const Texture& target, int tile);
/// Whether it looks different, as the target's memory from before and from now say.
bool IsTileChanged(const Texture& target, int tile, const std::vector<std::uint64_t>& before,
                   const std::vector<std::uint64_t>& now);

/// One row of a shape.
void DrawSpan(std::uint32_t* row, const Shape& shape, const std::vector<CoverMask>& masks, int y, int left,
              int right);

}  // namespace Engine
