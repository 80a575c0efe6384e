#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace Engine {

struct TextStyle;

/// Makes a text from outside (a name, a message) safe to stand between tags: it is shown as it is.
std::string Escape(std::string_view text);

/// What the tags say of a stretch of text.
///   <color=#RRGGBB> or <color=#RRGGBBAA>   <u> <s> <b>   <size=80%>   <voffset=12> (units up)
///   <link=id> or <link="id">   <font="Face"> or <font="Face" material="Look"> (a look by name)
/// Each holds until its </…>, else to the end. What is no tag is shown as it stands.
struct TextSpan {
  std::optional<Color> color;
  const TextStyle* style = nullptr;
  bool underline = false, strike = false, bold = false;
  float scale = 1;
  float raise = 0;
  int link = -1;
};

/// A text as the fonts draw it, from its letters to its glyphs, in any script. All lengths are for size 1, so
/// that it can be set at every size and width without looking at the fonts again.
struct ShapedText {
  struct Glyph {
    std::uint32_t index = 0;
    std::uint16_t font = 0;
    /// From the letter's left end on the baseline.
    float x = 0, y = 0;
  };
  /// The least that can be moved on its own. In reading order.
  struct Letter {
    std::uint32_t firstGlyph = 0;
    std::uint32_t offset = 0;  // in `shown`
    std::uint16_t glyphs = 0;
    std::uint16_t span = 0;
    float width = 0;
    std::uint8_t level = 0;   // odd: right to left
    bool leftwards = false;   // its paragraph reads from right to left
    bool space = false;       // takes no room at the end of a line
    bool breakAfter = false;  // a line may end here
    bool endsPhrase = false;  // … and reads well so
    bool endsLine = false;    // a line must end here
  };

  /// Without the tags.
  std::string shown;
  /// The last one is "…", for texts that don't fit.
  std::vector<Letter> letters;
  std::vector<Glyph> glyphs;
  std::vector<TextSpan> spans;
  std::vector<std::string> links;
  /// How far its letters reach from the baseline, up and down.
  float top = 0, bottom = 0;

  std::size_t Count() const { return letters.size() - 1; }

  /// Remembered for a while, so asking again for the same text costs next to nothing.
  static std::shared_ptr<const ShapedText> Of(std::string_view text, bool tags = true);
};

}  // namespace Engine
