#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/canvas/graphic.h"
#include "engine/graphics/look.h"
#include "engine/graphics/sprite.h"

namespace Engine {

struct Fitting;

/// A picture in a rectangle, or a plain colour where there is none.
class Image : public Graphic {
 public:
  /// `Auto` stretches the middle of a picture that has borders, and the whole of any other.
  enum class Type { Auto, Simple, Sliced, Tiled };
  enum class Fill { All, Horizontal, Vertical, Radial, Radial90, Radial180 };
  BOOST_DESCRIBE_NESTED_ENUM(Type, Auto, Simple, Sliced, Tiled)
  BOOST_DESCRIBE_NESTED_ENUM(Fill, All, Horizontal, Vertical, Radial, Radial90, Radial180)

  Type type = Type::Auto;
  /// The picture keeps its proportions inside the rectangle, and lies there as the object's pivot says.
  bool preserveAspect = false;
  /// The part that is shown, from 0 to 1, for bars and clocks.
  float fillAmount = 1;
  Fill fill = Fill::All;
  /// Filled from the right, from the top, or against the clock.
  bool fillReversed = false;
  /// Where clocks begin; see `Fitting`.
  Vec2 fillOrigin{0.5f, 1};
  /// A bar with borders becomes shorter instead of being cut, so that both its ends keep their form.
  bool cutFromCenterFirst = false;
  /// Off: only the borders.
  bool fillCenter = true;
  bool flipX = false, flipY = false;
  /// The picture is the left or lower half of the whole, and is mirrored for the other.
  bool mirrorX = false, mirrorY = false;
  /// How large the borders or tiles of the picture are drawn.
  float borderScale = 1;
  /// Stretches tiles, beside `borderScale`.
  Vec2 tileScale{1, 1};
  /// Touches mean this image only where the picture is at least this opaque.
  float touchAlpha = 0;
  /// How far a black outline lies behind it, sideways and up.
  Vec2 outline;
  Look look;

  SpriteRef GetSprite() const { return sprite; }
  void SetSprite(SpriteRef to);
  /// Gives the object the picture's own size.
  void SetNativeSize();

  void Draw(Painter& painter, const Rect& rect) override;
  Rect DrawnRect(const Rect& rect) const override;
  bool IsHit(Vec2 point) const override;
  float PreferredSize(Axis axis) const override;

 private:
  void DrawOutline(Painter& painter, const Rect& picture, const Fitting& fitting) const;
  /// Where the picture lies in the object's rectangle.
  Rect PictureRect(const Rect& rect) const;

  SpriteRef sprite = nullptr;
  BOOST_DESCRIBE_CLASS(Image, (Graphic),
                       (type, preserveAspect, fillAmount, fill, fillReversed, fillOrigin, cutFromCenterFirst,
                        fillCenter, flipX, flipY, mirrorX, mirrorY, borderScale, tileScale, touchAlpha, outline,
                        look),
                       (), (sprite))
};

}  // namespace Engine
