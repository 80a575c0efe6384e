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
  BOOST_DESCRIBE_NESTED_ENUM(Tone, Plain, Silhouette, Grey)

  Tone tone = Tone::Plain;
  /// Like light: brightens what lies below it.
  bool adds = false;
  /// Where a band of light crosses the picture, from 0 (left of it) to 1 (right of it). Outside of that: none.
  float shine = -1;
  /// Moves the tiles of a tiled picture, in tiles.
  Vec2 scroll;

  bool operator==(const Look&) const = default;
  BOOST_DESCRIBE_CLASS(Look, (), (tone, adds, shine, scroll), (), ())
};

}  // namespace Engine
