#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/canvas_part.h"
#include "engine/canvas/graphic.h"
#include "engine/canvas/pointer.h"

namespace Engine {

/// Cuts off whatever below it reaches beyond its rectangle; there it can't be touched either.
/// Switched off as a component it cuts nothing.
class Mask : public CanvasPart, public ITouchFilter {
 public:
  /// Left, lower, right and upper edge move inwards by this.
  float left = 0, top = 0, right = 0, bottom = 0;

  Mask() : CanvasPart(Masks) {}
  bool LetsTouch(Vec2 world) const override;
  Rect Opening() const;

  BOOST_DESCRIBE_CLASS(Mask, (), (left, top, right, bottom), (), ())
};

}  // namespace Engine
