#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/text/text_layout.h"
#include "engine/text/text_style.h"

namespace Engine {

class Painter;

/// How one letter differs from its plain self; for animations.
struct LetterLook {
  Vec2 offset;
  /// Both around the middle of the letter on the baseline. Degrees, against the clock.
  float rotation = 0;
  Vec2 scale{1, 1};
  /// How far the top leans to the right, as a fraction of the height.
  float skew = 0;
  /// Multiply the letter's own; alpha hides it.
  CornerColors colors;
};

struct TextPaint {
  Color color;
  const TextStyle* style = nullptr;
  /// Over the style's.
  std::optional<CornerColors> gradient;
  /// None, or one for each letter.
  const std::vector<LetterLook>* letters = nullptr;
};

/// Draws a text so that its letters are sharp at whatever scale they are seen. Keep one for each text: while its
/// scale changes it stretches the letters that it has, and draws new ones when it comes to rest.
class TextDrawing {
 public:
  void Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint);

 private:
  float lastScale = 0, drawnScale = 0;
  std::uint64_t frame = ~std::uint64_t{0};
};

}  // namespace Engine
