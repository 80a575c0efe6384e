#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/look.h"

namespace Engine {

struct DrawList;
class Sprite;
class Texture;
using SpriteRef = const Sprite*;

/// How a picture fills its rectangle.
struct Fitting {
  enum class Mode { Stretched, Sliced, Tiled };
  /// Which part is shown, for bars and clocks.
  enum class Fill { All, Horizontal, Vertical, Radial, Radial90, Radial180 };

  Mode mode = Mode::Stretched;
  Fill fill = Fill::All;
  /// From 0 to 1, beginning left, at the bottom, or at the origin and going with the clock.
  float amount = 1;
  /// A point of the edge, from 0, 0 at the lower left to 1, 1. A whole turn goes round the middle and begins there;
  /// a half goes round that side's middle, a quarter round the nearest corner.
  Vec2 origin{0.5f, 1};
  /// Beginning at the other side, or going against the clock.
  bool reversed = false;
  /// A bar that is filled sideways or upwards becomes shorter instead of being cut, so that both its ends stay.
  bool keepsEnds = false;
  bool flipX = false, flipY = false;
  /// The picture is one half; the other half, right or above, is its mirror image.
  bool mirrorX = false, mirrorY = false;
  /// Off: only the borders of a picture that has some.
  bool center = true;
  /// How large the borders and the tiles are, 1 being as drawn.
  float scale = 1;
  /// Stretches the tiles beside that.
  Vec2 tileScale{1, 1};

  /// How large borders or tiles come out in that rectangle: borders never more than fits.
  Vec2 Zoom(const Sprite& sprite, const Rect& rect) const;
};

/// Draws what a frame shows, from the back to the front. Lengths are those of the current space: the world's at
/// first, an object's own after `SetSpace(object.ToWorld())`. Angles and y as everywhere: up.
///
///   const Painter::Kept kept(painter);            // back to the old state at the end of the block
///   painter.SetSpace(object.ToWorld());
///   painter.Fade(0.5f);
///   painter.DrawSprite(FindSprite("icon_coin"), {0, 0, 96, 96});
class Painter {
 public:
  struct Vertex {
    Vec2 position;
    /// In pixels of the texture, from its upper left corner.
    Vec2 texel;
    Color color;
  };
  struct Memory;

  /// The target must outlive it, and has the picture only after `Finish`. Whoever draws the same target again and
  /// again keeps a memory for it: then only what changed is drawn anew, and what moves moves smoothly.
  explicit Painter(Texture& target, Color background = {0, 0, 0, 0}, Memory* memory = nullptr);
  ~Painter();
  Painter(const Painter&) = delete;
  Painter& operator=(const Painter&) = delete;
  void Finish();
  /// From here on the world lies so on the target's pixels (y down), and nothing is drawn outside of `part`.
  void SetView(const Transform2D& fromWorld, const Rect& part);

  // State
  void Save() { saved.push_back(state); }
  void Restore();
  struct Kept {
    explicit Kept(Painter& painter) : painter(painter) { painter.Save(); }
    ~Kept() { painter.Restore(); }
    Kept(const Kept&) = delete;
    Painter& painter;
  };
  /// From here on everything is given in a space that lies so in the world.
  void SetSpace(const Transform2D& toWorld);
  /// The same, inside the current space.
  void Move(const Transform2D& inner);
  /// Multiplies the alpha of all that follows.
  void Fade(float alpha) { state.alpha *= alpha; }
  /// What follows is slow decoration. While nothing else moves, the window shows fewer frames.
  void Decorate() { state.decorates = true; }
  /// What follows fades over the whole picture so far. While it does, that picture is kept.
  void KeepBelow();
  float Alpha() const { return state.alpha; }
  /// Cuts off what reaches beyond. A turned rectangle cuts at the box around it.
  void Clip(const Rect& rect);
  /// Whether anything in there could be seen.
  bool IsSeen(const Rect& rect) const;
  /// Shows what follows only where the picture is opaque; or, for holes, only where it isn't.
  void MaskWith(SpriteRef sprite, const Rect& rect, const Fitting& fitting = {}, bool hole = false);
  void MaskWithBox(const Rect& rect, float radius, bool hole = false);

  // Scale
  /// Pixels for one unit of the current space, sideways and up.
  Vec2 PixelsPerUnit() const;
  /// The nearest point on a corner of the pixel grid; the same point in a space that is turned or moves. Texts
  /// are sharp when they begin there.
  Vec2 OnPixel(Vec2 point) const;

  // Pictures
  void DrawSprite(SpriteRef sprite, const Rect& rect, Color color = {}, const Fitting& fitting = {},
                  const Look& look = {});

  // Plain forms, with smooth edges
  void FillRect(const Rect& rect, Color color);
  /// Runs from the colour below to the one above.
  void FillRect(const Rect& rect, Color bottom, Color top);
  void FillRect(const Rect& rect, Color color, const Look& look);
  void FillBox(const Rect& rect, float radius, Color color);
  /// A frame or a ring that lies inside the rectangle.
  void StrokeBox(const Rect& rect, float radius, float width, Color color);
  /// `colors` has one for each point, or one for all; so has `widths`.
  void DrawLine(std::span<const Vec2> points, std::span<const float> widths, std::span<const Color> colors);

  /// Three indices a triangle. Without a texture the colours alone count. Edges aren't smoothed. The texture is
  /// looked at in `Finish`.
  void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                     std::span<const std::uint16_t> indices, const Look& look = {});

 private:
  friend class Placing;
  struct State {
    Transform2D toPixels;
    float alpha = 1;
    int left = 0, top = 0, right = 0, bottom = 0;
    int mask = -1;
    bool rests = true;
    bool decorates = false;
  };

  void SetPlace(const Transform2D& toPixels);
  void DrawRing(const Rect& rect, float radius, float width, Color color);
  /// Makes what was drawn since there were only `first` shapes the mask of what follows.
  void MaskWithShapes(std::size_t first, bool hole);

  Texture& target;
  Memory* memory;
  Color background;
  State state;
  std::vector<State> saved;
  Transform2D fromWorld;
  std::unique_ptr<DrawList> list;
};

}  // namespace Engine
