#pragma once

#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/draw_list.h"

namespace Engine {

/// A drawing (SVG) taken apart, so that a part of it comes without the forms that lie elsewhere: whoever makes
/// pixels of it spends time on every form in every row, seen or not.
class Drawing {
 public:
  /// No picture may be wider or higher.
  static constexpr float LargestSide = 16384;

  explicit Drawing(std::string svg);

  /// In drawing units; nothing when the text is no drawing. `start` is enough of it to hold the first tag.
  static std::optional<Vec2> Size(std::string_view start);

  /// Another drawing with the pixels of this box, when all of it has `width` × `height`; counted down from the
  /// box's top, but from the left edge of the whole: there its forms come out exactly as they do in all of it.
  std::string Cut(int width, int height, const PixelBox& box) const;
  bool IsEmpty() const { return frame.size.x <= 0; }

 private:
  /// The part of the plane that is shown, and how large it wants to be. Here and below y runs down.
  struct Frame {
    float x = 0, y = 0, width = 0, height = 0;
    Vec2 size;
  };
  /// Where something may be seen at most.
  struct Bounds {
    float left, top, right, bottom;
  };
  static constexpr float Endless = std::numeric_limits<float>::infinity();
  static constexpr Bounds Everywhere{-Endless, -Endless, Endless, Endless};
  struct Piece {
    std::string_view text;
    Bounds bounds;
  };

  static std::optional<Frame> FrameOf(std::string_view svg);
  static Bounds BoundsOf(std::string_view tag, Vec2 move);
  void TakeApart(std::string_view inside);

  std::string svg;
  Frame frame;
  std::vector<Piece> pieces;
};

}  // namespace Engine
