#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string_view>

#include "engine/core/geometry.h"

namespace Engine {

/// A colour for each corner of a letter; what lies between runs from one to the other.
struct CornerColors {
  Color upperLeft, upperRight, lowerLeft, lowerRight;

  static CornerColors Vertical(Color top, Color bottom) { return {top, top, bottom, bottom}; }
  bool operator==(const CornerColors&) const = default;
};
BOOST_DESCRIBE_STRUCT(CornerColors, (), (upperLeft, upperRight, lowerLeft, lowerRight))

/// A look for letters, from assets/data/text_styles.json: "Title", "Ink", "ButtonWhite".
/// Lengths are fractions of the text's size, so that a look holds at any size.
struct TextStyle {
  /// What a text gets that has no colour of its own.
  std::optional<Color> color;
  std::optional<CornerColors> gradient;
  Color outline;
  float outlineWidth = 0;
  /// The same letters once more, this far below.
  Color shadow;
  float shadowDepth = 0;
  /// How much thicker than the font.
  float bold = 0;

  /// None for an unknown name.
  static const TextStyle* Find(std::string_view name);
};

/// Lets fields of type `const TextStyle*` name a style.
template <class T>
struct Named;
template <>
struct Named<TextStyle> {
  static constexpr std::string_view What = "text style";
  static const TextStyle* Find(std::string_view name) { return TextStyle::Find(name); }
};

}  // namespace Engine
