#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/core/geometry.h"

namespace Engine {

/// How a picture is shown beside its plain self.
struct Look {
  enum class Tone {
    Plain,
    /// The form alone, in the colour that it is drawn with.
    Silhouette,
    Grey,
  };
  /// Where the first of two colours lies: left, above, or in one of the upper corners.
  enum class Gradient { None, Horizontal, Vertical, DiagonalLeftToRight, DiagonalRightToLeft };
  BOOST_DESCRIBE_NESTED_ENUM(Tone, Plain, Silhouette, Grey)
  BOOST_DESCRIBE_NESTED_ENUM(Gradient, None, Horizontal, Vertical, DiagonalLeftToRight, DiagonalRightToLeft)

  Tone tone = Tone::Plain;
  /// Like light: brightens what lies below it.
  bool adds = false;
  /// Where a band of light crosses the picture, from 0 (left of it) to 1 (right of it). Outside of that: none.
  float shine = -1;
  /// That band: its width as a share of the picture's width and height together, how much of it fades, how bright
  /// it is, and how far it leans from the vertical, in degrees.
  float shineWidth = 0.3f, shineSoftness = 1, shineBrightness = 0.28f, shineAngle = 19.3f;
  /// Two colours in place of the one that it is drawn with; only that one's alpha counts then.
  Gradient gradient = Gradient::None;
  Color firstColor, secondColor;
  bool flipGradient = false;
  /// Moves the tiles of a tiled picture, in tiles.
  Vec2 scroll;

  bool operator==(const Look&) const = default;
  BOOST_DESCRIBE_CLASS(Look, (),
                       (tone, adds, shine, shineWidth, shineSoftness, shineBrightness, shineAngle, gradient,
                        firstColor, secondColor, flipGradient, scroll),
                       (), ())
};

}  // namespace Engine
