#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/canvas_part.h"

namespace Engine {

class Painter;

/// Something that is seen inside a canvas: a picture, a text, an effect.
class Graphic : public CanvasPart {
 public:
  /// Multiplies whatever is drawn.
  Color color;
  /// A touch on it goes no deeper, and reaches the nearest object above it in the tree that listens.
  bool blocksTouches = true;
  /// Masks above it cut it off.
  bool maskable = true;

  /// Draws into `rect`, the object's rectangle in its own space (the pivot is at 0, 0; y up). The painter
  /// already has the object's transform, the alpha of the groups above and the masks.
  virtual void Draw(Painter& painter, const Rect& rect) = 0;
  /// How far `Draw` reaches at most. What lies outside of all masks isn't drawn.
  virtual Rect DrawnRect(const Rect& rect) const { return rect; }
  /// Whether a touch at this point, somewhere inside the rectangle, means this graphic. In own space.
  virtual bool IsHit(Vec2) const { return true; }

  /// What layouts give it if they can. The height may depend on the width that the object has by then.
  /// Below 0: no matter. Call `RoomChanged` when the answer changes.
  virtual float PreferredSize(Axis) const { return -1; }

 protected:
  Graphic() : CanvasPart(Draws | AsksRoom) {}

 private:
  Room AskRoom(Axis axis) const final { return {0, PreferredSize(axis), -1}; }
  BOOST_DESCRIBE_CLASS(Graphic, (), (color, blocksTouches, maskable), (), ())
};

}  // namespace Engine
