/*
 * Decides what masks let through: Cut shapes what the painter draws and Opens answers for a point,
 * both from the same forms. ShapeMask keeps what lies inside its form, HoledLayer what lies
 * outside its enabled holes, each of them taken in its own space.
 */
#include "engine/canvas/mask.h"

#include <cmath>

#include "engine/data/register.h"
#include "engine/graphics/painter.h"

namespace Engine {

COMPONENT(Mask)
COMPONENT(ShapeMask)
COMPONENT(Hole)
COMPONENT(HoledLayer)

namespace {

Fitting FittingOf(SpriteRef sprite) {
  Fitting fitting;
  if (sprite->IsSliced()) fitting.mode = Fitting::Mode::Sliced;
  return fitting;
}

/// Corners count as straight here: a finger is too wide to tell.
bool IsInside(SpriteRef sprite, const Rect& rect, Vec2 point) {
  // Empty rectangles end here, before the division by their size.
  if (!rect.Contains(point) || rect.width <= 0 || rect.height <= 0) return false;
  // The picture is read at a share of the rectangle: 30 along a width of 100 reads at 0.3. A
  // sliced one isn't stretched evenly, so its whole rectangle counts.
  return !sprite || sprite->IsSliced() || sprite->AlphaAt((point - rect.Min()) / rect.Size()) >= 0.5f;
}

}  // namespace

// ShapeMask

void ShapeMask::Cut(Painter& painter, const Rect& rect) const {
  if (sprite)
    painter.MaskWith(sprite, OpeningIn(rect), FittingOf(sprite));
  else
    painter.MaskWithBox(OpeningIn(rect), radius);
}

bool ShapeMask::Opens(Vec2 point, const Rect& rect) const { return IsInside(sprite, OpeningIn(rect), point); }

// Hole

void Hole::FitTo(const Object& target, float size) {
  Object& own = Self();
  own.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  own.SetPivot(target.Pivot());
  own.SetSizeDelta(target.Size());
  // The lengths of the axes are the scales in the world, and dividing by the parent's gives the
  // local one: 3 for the target under a parent of 2 makes 1.5. A parent flattened to 0 leaves the
  // scale as it was.
  const Transform2D there = target.ToWorld(), here = own.Parent() ? own.Parent()->ToWorld() : Transform2D{};
  const auto length = [](float x, float y) { return std::hypot(x, y); };
  const float across = length(here.a, here.b), up = length(here.c, here.d);
  if (across > 0 && up > 0)
    own.SetLocalScale({length(there.a, there.b) / across * size, length(there.c, there.d) / up * size, 1});
  own.SetRotation(target.WorldRotation() - (own.Parent() ? own.Parent()->WorldRotation() : 0));
  own.SetPosition({there.tx, there.ty, own.Position().z});
}

// HoledLayer

void HoledLayer::Cut(Painter& painter, const Rect&) const {
  const Transform2D toLayer = Self().ToWorld().Inverse();
  for (const Hole* hole : Self().AllInChildren<Hole>(false)) {
    if (!hole->IsEnabled()) continue;
    // The space moves, the mask stays.
    const Transform2D there = toLayer * hole->Self().ToWorld();
    painter.Move(there);
    if (hole->sprite)
      painter.MaskWith(hole->sprite, hole->Self().LocalRect(), FittingOf(hole->sprite), true);
    else
      painter.MaskWithBox(hole->Self().LocalRect(), hole->radius, true);
    // Undone after each hole, since the next one's transform starts from the layer again.
    painter.Move(there.Inverse());
  }
}

bool HoledLayer::Opens(Vec2 point, const Rect&) const {
  const Vec2 world = Self().ToWorld().Apply(point);
  for (const Hole* hole : Self().AllInChildren<Hole>(false)) {
    if (!hole->IsEnabled()) continue;
    const Vec2 there = hole->Self().ToWorld().Inverse().Apply(world);
    // One hole is enough to let the touch through; false means that the layer isn't met here.
    if (IsInside(hole->sprite, hole->Self().LocalRect(), there)) return false;
  }
  return true;
}

}  // namespace Engine
