#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/canvas/graphic.h"

namespace Engine {

class Sprite;
using SpriteRef = const Sprite*;

/// A picture in a rectangle, or a plain colour where there is none.
class Image : public Graphic {
 public:
  enum class Type { Simple, Sliced, Tiled, Filled };
  enum class Fill { Horizontal, Vertical, Radial };
  BOOST_DESCRIBE_NESTED_ENUM(Type, Simple, Sliced, Tiled, Filled)
  BOOST_DESCRIBE_NESTED_ENUM(Fill, Horizontal, Vertical, Radial)

  /// A picture with borders is sliced by itself.
  Type type = Type::Simple;
  /// The picture keeps its proportions inside the rectangle, at the object's pivot.
  bool preserveAspect = false;
  /// What `Filled` shows, from 0 to 1.
  float fillAmount = 1;
  Fill fill = Fill::Horizontal;
  /// Filled from the right, from the top, or against the clock.
  bool fillReversed = false;
  /// How large the borders and tiles of the picture are drawn.
  float borderScale = 1;
  /// Touches mean this image only where the picture has at least this much alpha.
  float touchAlpha = 0;

  SpriteRef GetSprite() const { return sprite; }
  void SetSprite(SpriteRef to);
  /// Gives the object the picture's own size.
  void SetNativeSize();

  void Draw(Painter& painter, const Rect& rect) override;
  bool IsHit(Vec2 point) const override;
  float PreferredSize(Axis axis) const override;

 private:
  Rect DrawnRect(const Rect& rect) const;

  SpriteRef sprite = nullptr;
  BOOST_DESCRIBE_CLASS(Image, (Graphic),
                       (type, preserveAspect, fillAmount, fill, fillReversed, borderScale, touchAlpha), (),
                       (sprite))
};

}  // namespace Engine
