#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/canvas/graphic.h"
#include "engine/graphics/look.h"
#include "engine/graphics/sprite.h"

namespace Engine {

/// A picture in a rectangle, or a plain colour where there is none.
class Image : public Graphic {
 public:
  /// `Auto` stretches the middle of a picture that has borders, and the whole of any other.
  enum class Type { Auto, Simple, Sliced, Tiled };
  enum class Fill { All, Horizontal, Vertical, Radial };
  BOOST_DESCRIBE_NESTED_ENUM(Type, Auto, Simple, Sliced, Tiled)
  BOOST_DESCRIBE_NESTED_ENUM(Fill, All, Horizontal, Vertical, Radial)

  Type type = Type::Auto;
  /// The picture keeps its proportions inside the rectangle, and lies there as the object's pivot says.
  bool preserveAspect = false;
  /// The part that is shown, from 0 to 1, for bars and clocks.
  float fillAmount = 1;
  Fill fill = Fill::All;
  /// Filled from the right, from the top, or against the clock.
  bool fillReversed = false;
  bool flipX = false, flipY = false;
  /// How large the borders or tiles of the picture are drawn.
  float borderScale = 1;
  /// Stretches tiles, beside `borderScale`.
  Vec2 tileScale{1, 1};
  /// Touches mean this image only where the picture is at least this opaque.
  float touchAlpha = 0;
  Look look;

  SpriteRef GetSprite() const { return sprite; }
  void SetSprite(SpriteRef to);
  /// Gives the object the picture's own size.
  void SetNativeSize();

  void Draw(Painter& painter, const Rect& rect) override;
  bool IsHit(Vec2 point) const override;
  float PreferredSize(Axis axis) const override;

 private:
  /// Where the picture lies in the object's rectangle.
  Rect PictureRect(const Rect& rect) const;

  SpriteRef sprite = nullptr;
  BOOST_DESCRIBE_CLASS(Image, (Graphic),
                       (type, preserveAspect, fillAmount, fill, fillReversed, flipX, flipY, borderScale, tileScale,
                        touchAlpha, look),
                       (), (sprite))
};

}  // namespace Engine
