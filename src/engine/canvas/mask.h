#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/canvas/canvas_part.h"
#include "engine/graphics/sprite.h"

namespace Engine {

class Painter;

// What a mask hides can't be touched either. A mask that is off as a component hides nothing.

/// Cuts off whatever below it reaches beyond its rectangle.
class Mask : public CanvasPart {
 public:
  /// How far the opening's edges lie inside the rectangle.
  float left = 0, top = 0, right = 0, bottom = 0;

  Mask() : CanvasPart(Masks) {}

  Rect OpeningIn(const Rect& rect) const {
    return {rect.x + left, rect.y + bottom, rect.width - left - right, rect.height - top - bottom};
  }
  /// For masks that are no plain rectangle: cuts what the painter draws next, and says the same of a point. All in
  /// the object's own space.
  virtual void Cut(Painter&, const Rect&) const {}
  virtual bool Opens(Vec2, const Rect&) const { return true; }
  virtual bool IsShaped() const { return false; }
  /// Counts only for its own object, not for what lies below.
  virtual bool IsForItself() const { return false; }

  BOOST_DESCRIBE_CLASS(Mask, (), (left, top, right, bottom), (), ())
};

/// Shows what lies below it only where a picture is opaque, or inside a box with round corners.
class ShapeMask : public Mask {
 public:
  SpriteRef sprite = nullptr;
  float radius = 0;

  void Cut(Painter& painter, const Rect& rect) const override;
  bool Opens(Vec2 point, const Rect& rect) const override;
  bool IsShaped() const override { return true; }

  BOOST_DESCRIBE_CLASS(ShapeMask, (Mask), (sprite, radius), (), ())
};

/// A hole in the nearest `HoledLayer` above it, as large as its object.
class Hole : public CanvasPart {
 public:
  /// The hole's form; without one it is a box with round corners.
  SpriteRef sprite = nullptr;
  float radius = 40;

  Hole() : CanvasPart(0) {}
  /// Lies over another object from now on, wherever that is, and `scale` times as large.
  void FitTo(const Object& target, float scale = 1);

  BOOST_DESCRIBE_CLASS(Hole, (), (sprite, radius), (), ())
};

/// Stands beside a graphic, such as the dark veil of a tutorial. Where a `Hole` lies below it the graphic isn't
/// drawn, and touches go through to what shines up there.
class HoledLayer : public Mask {
 public:
  void Cut(Painter& painter, const Rect& rect) const override;
  bool Opens(Vec2 point, const Rect& rect) const override;
  bool IsShaped() const override { return true; }
  bool IsForItself() const override { return true; }

  BOOST_DESCRIBE_CLASS(HoledLayer, (Mask), (), (), ())
};

}  // namespace Engine
