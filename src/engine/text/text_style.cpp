/*
 * Finds letter styles by name in the `text_styles` asset, whose types are described and registered
 * here.
 */
#include "engine/text/text_style.h"

#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Engine {

BOOST_DESCRIBE_STRUCT(TextStyle, (), (color, gradient, outline, outlineWidth, shadow, shadowDepth, bold))

struct TextStyles {
  OrderedMap<std::string, TextStyle> styles;
  BOOST_DESCRIBE_CLASS(TextStyles, (), (styles), (), ())
};

RECORD(CornerColors)
RECORD(TextStyle)
DATA_ASSET(TextStyles)

const TextStyle* TextStyle::Find(std::string_view name) {
  // Sought once, on the first call: an asset missing then stays missing.
  static const auto* all = FindAsset<TextStyles>("text_styles");
  return all ? all->styles.Find(name) : nullptr;
}

}  // namespace Engine
