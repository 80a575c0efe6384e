#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/canvas/graphic.h"

namespace Engine {

class Mask;

/// What some canvases show, in the order in which it is drawn. Touches read the same list from its end, so both
/// always agree.
class CanvasWalk {
 public:
  struct Item {
    /// None where the item is the room around a button: it can be touched there, if nobody else wants the touch.
    Graphic* graphic;
    Object* object;
    Canvas* canvas;
    Transform2D toWorld;
    /// In the object's own space.
    Rect rect;
    /// What the plain masks above leave, in the world.
    Rect clip;
    /// The innermost of the shaped masks above, in `Masks`; -1 for none.
    int mask;
    int order;
    float alpha;
  };
  struct ShapedMask {
    const Mask* mask;
    Transform2D toWorld;
    Rect rect;
    int outer;
  };

  static constexpr Rect Everywhere{-1e9f, -1e9f, 2e9f, 2e9f};

  /// What may feel a touch at this point of the world, whether it can be seen or not; and the room around buttons,
  /// where `unit` is the length of a unit of the screen.
  CanvasWalk(Vec2 touch, float unit) : touch(touch), unit(unit) {}
  /// Only what shows in this part of the world, of these layers.
  CanvasWalk(const Rect& view, std::uint32_t layers) : seenOnly(true), view(view), layers(layers) {}

  void Add(Canvas& root);
  /// To be called when all are added.
  const std::vector<Item>& Sorted();
  const std::vector<ShapedMask>& Masks() const { return masks; }

 private:
  struct State {
    Transform2D toWorld;
    Rect rect, clip;
    Canvas* canvas;
    int mask, order;
    float alpha;
    bool canvasTouchable, groupsTouchable;
  };
  void Visit(Object& object, State state);
  void Enter(CanvasPart& part, State& state);
  void Show(Graphic& graphic, const State& state);
  void Reach(Object& object, const State& state);
  void Add(const Item& item);

  bool seenOnly = false, mixed = false;
  Vec2 touch;
  float unit = 1;
  Rect view = Everywhere;
  std::uint32_t layers = ~0u;
  std::vector<Item> items;
  std::vector<ShapedMask> masks;
};

Rect Overlap(const Rect& a, const Rect& b);

/// A fingertip on a phone that is 360 points wide needs 44 of them. In units of the screen, as is the room that a
/// button has around it even when it is larger than that.
constexpr float LeastTouchArea = 132, LeastTouchMargin = 12;
/// Where a touch can mean a button that fills `rect`.
Rect TouchArea(const Rect& rect, float unit);

}  // namespace Engine
