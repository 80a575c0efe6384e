/*
 * Parts that size their own object along one axis at a time, from the room its content asks for or
 * from a ratio of width to height. SizeForSelf works out a length, with -1 for an axis to leave
 * alone, and Place sets it through SetSizeAlong. The setters call RoomChanged only if a value
 * really changes.
 */
#include <algorithm>

#include "engine/canvas/layout.h"
#include "engine/canvas/layout_pass.h"
#include "engine/data/register.h"

namespace Engine {

COMPONENT(LayoutElement)
COMPONENT(ContentFitter)
COMPONENT(AspectKeeper)

namespace {

void SetSizeAlong(Object& object, Axis axis, float size) {
  const Vec2 now = object.Size();
  // Within a running pass the new size goes to that pass, so that it still follows up what the
  // size affects; otherwise the object notes the change.
  if (!object.Fit(axis == Axis::X ? Vec2{size, now.y} : Vec2{now.x, size})) return;
  if (auto* pass = LayoutPass::Running())
    pass->Resized(object, axis);
  else
    object.NoteChange(true);
}

}  // namespace

Room LayoutElement::AskRoom(Axis axis) const {
  return axis == Axis::X ? Room{minWidth, preferredWidth, flexibleWidth}
                         : Room{minHeight, preferredHeight, flexibleHeight};
}

// ContentFitter

void ContentFitter::Set(Fit forWidth, Fit forHeight) {
  if (width == forWidth && height == forHeight) return;
  width = forWidth;
  height = forHeight;
  RoomChanged();
}

float ContentFitter::SizeForSelf(Axis axis) const {
  const Fit fit = axis == Axis::X ? width : height;
  if (fit == Fit::None) return -1;
  const Room room = RoomOf(Self(), axis);
  // A negative room becomes 0, or Place would take it for -1 and keep the old size.
  return std::max(0.f, fit == Fit::Min ? room.min : room.preferred);
}

void ContentFitter::Place(Axis axis) {
  if (const float size = SizeForSelf(axis); size >= 0) SetSizeAlong(Self(), axis, size);
}

// AspectKeeper

void AspectKeeper::SetRatio(float to) {
  if (ratio == to || to <= 0) return;
  ratio = to;
  RoomChanged();
}

float AspectKeeper::SizeForSelf(Axis axis) const {
  if (ratio <= 0) return -1;
  const Vec2 now = Self().Size();
  switch (mode) {
    case Mode::HeightFromWidth:
      return axis == Axis::Y ? now.x / ratio : -1;
    case Mode::WidthFromHeight:
      return axis == Axis::X ? now.y * ratio : -1;
    default:
      break;
  }
  if (!Self().Parent()) return -1;
  const Vec2 around = Self().Parent()->Size();
  // In a parent of 200 by 100 with ratio 1, the full width would need a height of 200. So
  // FitInParent goes by the height and gives 100 by 100, while CoverParent goes by the width and
  // gives 200 by 200.
  const bool byWidth = (around.x / ratio <= around.y) == (mode == Mode::FitInParent);
  if (axis == Axis::X) return byWidth ? around.x : around.y * ratio;
  return byWidth ? around.x / ratio : around.y;
}

void AspectKeeper::Place(Axis axis) {
  // Anchors on all edges make it hear of the parent's size.
  if (mode == Mode::FitInParent || mode == Mode::CoverParent) Self().SetAnchors({0, 0}, {1, 1});
  if (const float size = SizeForSelf(axis); size >= 0) SetSizeAlong(Self(), axis, size);
}

}  // namespace Engine
