#pragma once

#include <algorithm>
#include <span>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/pictures.h"

namespace Engine {

/// A rectangle as it lies on the target, measured in pixels from its upper left corner. What is drawn in it comes
/// in pieces, each with its part of a texture.
class Placing {
 public:
  Placing(Painter& painter, const Rect& rect);

  /// In pixels.
  float width = 0, height = 0;
  /// The grid of pixels is this rectangle's own: what stands at whole numbers is sharp.
  bool isSharp = false;

  /// What the target shows of it.
  Sight Seen() const;
  /// Shows only a part of what follows.
  void Fill(const Fitting& fitting);
  void Flip(bool x, bool y);
  void SetPaint(const Texture* texture, const Color& color, const Look& look);

  /// `texels` (y down) on `box` (y down). Parts of the box without texture take the plain colour.
  void Draw(const Rect& box, const Rect& texels);
  void DrawPlain(const Rect& box);

 private:
  struct HalfPlane {
    // Inside: x * point.x + y * point.y <= limit
    float x, y, limit;
  };
  using Polygon = std::vector<Vec2>;

  void FillTurn(const Fitting& fitting, float amount);
  void SetGradient(float alpha);
  /// The colour at the upper left corner, and how it changes with each pixel to the right and down.
  void SetTints(const Tint& corner, const Tint& across, const Tint& down);
  static Polygon Cut(const Polygon& polygon, const HalfPlane& edge);
  void Add(const Polygon& polygon, const Transform2D& texelOfFrame);
  void AddShine(const Polygon& polygon, const Transform2D& texelOfFrame);

  Painter& painter;
  Transform2D toPixels, fromPixels;
  Transform2D flip;
  bool flipped = false;
  /// The parts that are shown, each inside all its half planes.
  std::vector<std::vector<HalfPlane>> parts{{}};
  Shape shape;
  Look look;
  /// Of what is painted, from 0 to 255.
  float paintAlpha = 0;
};

}  // namespace Engine
