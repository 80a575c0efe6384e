#pragma once

#include <limits>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/text/shaped_text.h"

namespace Engine {

/// `Start` is the left in scripts that are read from there, else the right.
enum class TextAlign { Start, Left, Center, Right };
enum class TextPlace { Top, Middle, Bottom };

/// How a text is set.
struct TextSetting {
  float size = 40;
  /// Above 0: the text gets smaller, down to this, until it fits.
  float minSize = 0;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  /// Lines end where they must; else only where the text says so.
  bool wrap = true;
  /// What doesn't fit ends in "…"; else it reaches beyond the box.
  bool ellipsis = false;
  float lineSpacing = 1;

  bool operator==(const TextSetting&) const = default;
};

/// A text in its lines, at its place. Needs no window.
class TextLayout {
 public:
  static constexpr float NoLimit = std::numeric_limits<float>::infinity();

  /// Where one letter stands: its left end on the baseline.
  struct Spot {
    float x = 0, y = 0;
    int line = -1;  // -1: not shown
  };
  struct Line {
    /// Its letters, those before the spaces at its end, and where the next line begins.
    std::uint32_t first = 0, end = 0, next = 0;
    float left = 0, width = 0, baseline = 0;
    /// Of its largest letters.
    float scale = 1;
  };
  /// Neighbours on one line that share their tags.
  struct Stretch {
    int line = 0;
    std::uint16_t span = 0;
    float left = 0, right = 0;
  };

  TextLayout() = default;
  /// In the space of `box`, y up.
  TextLayout(std::shared_ptr<const ShapedText> text, const TextSetting& setting, const Rect& box);

  /// The room that the text takes at its full size when no line may be wider than `width`.
  static Vec2 Measure(const ShapedText& text, const TextSetting& setting, float width = NoLimit);

  const ShapedText& Text() const { return *text; }
  /// What the text is set in, after shrinking.
  float Size() const { return size; }
  const std::vector<Line>& Lines() const { return lines; }
  /// One for each letter of the text, in reading order.
  const std::vector<Spot>& Spots() const { return spots; }
  Rect LetterRect(std::size_t letter) const;
  /// Around all lines.
  Rect Bounds() const;
  bool IsCut() const { return cut; }

  std::vector<Stretch> Stretches() const;
  /// As high as its line.
  Rect RectOf(const Stretch& stretch) const;
  /// The id of the link there, or nothing. Near misses count: fingers are thicker than letters.
  std::string_view LinkAt(Vec2 point, float reach = 12) const;

 private:
  float FittingSize(const TextSetting& setting, const Rect& box) const;
  void Cut(const TextSetting& setting, const Rect& box);
  void PlaceLines(const TextSetting& setting, const Rect& box);
  void PlaceLetters(int number);

  std::shared_ptr<const ShapedText> text;
  std::vector<Line> lines;
  std::vector<Spot> spots;
  float size = 0;
  bool cut = false;
};

}  // namespace Engine
