/*
 * Walks the trees of canvases and collects what is to be drawn or can be touched, as a flat list.
 * Visit carries a State downwards that each canvas, group and mask changes for what lies below;
 * Show and Reach test an object against it and add items. `seenOnly` chooses between drawing,
 * which tests against the view, and touching, which tests against one point. After all roots are
 * added, Sorted puts the items in order.
 */
#include "engine/canvas/canvas_walk.h"

#include <algorithm>

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/mask.h"

namespace Engine {

// Without a common part the width or height is 0, never negative: 0 to 10 and 6 to 20 share 4 from
// 6 on, while 0 to 5 and 6 to 20 share 0.
Rect Overlap(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.f, std::min(a.x + a.width, b.x + b.width) - x),
          std::max(0.f, std::min(a.y + a.height, b.y + b.height) - y)};
}

Rect TouchArea(const Rect& rect, float unit) {
  // The room added on one side: half of what the side lacks to LeastTouchArea, but at least
  // LeastTouchMargin. `side / unit` measures in units, and the last factor leads back to the
  // world.
  const auto room = [&](float side) {
    return std::max(LeastTouchMargin, (LeastTouchArea - side / unit) / 2) * unit;
  };
  const float x = room(rect.width), y = room(rect.height);
  return {rect.x - x, rect.y - y, rect.width + 2 * x, rect.height + 2 * y};
}

void CanvasWalk::Add(Canvas& root) {
  Object& object = root.Self();
  if (!object.IsActiveInTree()) return;
  const Object* parent = object.Parent();
  Visit(object, {parent ? parent->ToWorld() : Transform2D{}, parent ? parent->LocalRect() : Rect{}, Everywhere,
                 &root, -1, 0, 1, true, true});
}

/// What a part changes for itself and everything below.
void CanvasWalk::Enter(CanvasPart& part, State& state) {
  if (part.Has(CanvasPart::Holds)) {
    auto& canvas = static_cast<Canvas&>(part);
    // Add starts the state with the root as its canvas, so this holds just for the root, which
    // begins with its own order even without `ownOrder`.
    const bool isRoot = state.canvas == &canvas;
    state.canvas = &canvas;
    // Passed down even into a canvas with its own order: none inside an untouchable one can be
    // touched.
    state.canvasTouchable &= canvas.touchable;
    if (!canvas.ownOrder && !isRoot) return;
    state.order = canvas.order;
    // Such a canvas leaves the clip, masks and touch blocks above it behind; `alpha` stays, so
    // groups above still fade it.
    state.clip = Everywhere;
    state.mask = -1;
    state.groupsTouchable = true;
  } else if (part.Has(CanvasPart::Groups)) {
    const auto& group = static_cast<const CanvasGroup&>(part);
    // Fades multiply: 0.5 within 0.5 gives 0.25, or 0.5 where the inner group ignores its parents.
    state.alpha = group.alpha * (group.IgnoresParents() ? 1 : state.alpha);
    state.groupsTouchable = group.blocksTouches && (group.IgnoresParents() || state.groupsTouchable);
  } else if (part.Has(CanvasPart::Masks)) {
    const auto& mask = static_cast<const Mask&>(part);
    if (!mask.IsForItself()) state.clip = Overlap(state.clip, Around(state.toWorld, mask.OpeningIn(state.rect)));
    if (!mask.IsShaped()) return;
    // Remembers the mask that was in force so far as its outer one. This makes a chain of indices,
    // which stay right when the vector grows.
    masks.push_back({&mask, state.toWorld, state.rect, state.mask});
    state.mask = static_cast<int>(masks.size()) - 1;
  }
}

// The state comes by value, so what an object changes reaches its children but not its siblings.
void CanvasWalk::Visit(Object& object, State state) {
  state.toWorld = state.toWorld * object.ToParentIn(state.rect);
  const Vec2 size = object.SizeIn(state.rect), pivot = object.Pivot();
  // In the object's own space, with the pivot at 0: a size of 100 by 40 with the pivot in the
  // middle gives x -50 and y -20.
  state.rect = {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};

  // Groups and masks wait here until all components have been seen. A canvas on the same object is
  // entered at once and may reset the state, which would otherwise wipe out what they had set.
  CanvasPart* parts[8];
  int count = 0;
  for (const auto& component : object.Components()) {
    CanvasPart* part = component->AsCanvasPart();
    if (!part || count == 8) continue;
    if (part->Has(CanvasPart::Holds)) {
      // A canvas that is off ends the walk here, with everything below it.
      if (!part->IsEnabled()) return;
      Enter(*part, state);
    } else if (part->IsEnabled()) {
      parts[count++] = part;
    }
  }
  const int maskAbove = state.mask;
  for (int i = 0; i < count; ++i) Enter(*parts[i], state);
  // Nothing below is visited either: in drawing when it has faded out, in touching when the canvas
  // can't be touched.
  if (seenOnly ? state.alpha <= 0 : !state.canvasTouchable) return;

  if (!seenOnly)
    for (int i = 0; i < count; ++i)
      if (parts[i]->Has(CanvasPart::Reaches)) Reach(object, state);
  // One bit for each layer. An object on another layer isn't shown, but its children are still
  // visited.
  if (layers >> object.Layer() & 1)
    for (int i = 0; i < count; ++i)
      if (parts[i]->Has(CanvasPart::Draws)) Show(static_cast<Graphic&>(*parts[i]), state);
  // A mask that is for itself has now served this object's graphics; the children get the one from
  // above.
  if (state.mask >= 0 && masks[state.mask].mask->IsForItself()) state.mask = maskAbove;
  for (const auto& child : object.Children())
    if (child->IsActive()) Visit(*child, state);
}

void CanvasWalk::Show(Graphic& graphic, const State& state) {
  // Graphics that aren't maskable escape both the clip and, further down, the shaped mask.
  const Rect clip = graphic.maskable ? state.clip : Everywhere;
  if (seenOnly) {
    const Rect seen = Overlap(Overlap(clip, view), Around(state.toWorld, graphic.DrawnRect(state.rect)));
    if (seen.width <= 0 || seen.height <= 0) return;
  } else if (!graphic.blocksTouches || !state.groupsTouchable || !clip.Contains(touch) ||
             !Around(state.toWorld, state.rect).Contains(touch)) {
    return;
  }
  Add({&graphic, &graphic.Self(), state.canvas, state.toWorld, state.rect, clip, graphic.maskable ? state.mask : -1,
       state.order, state.alpha});
}

void CanvasWalk::Reach(Object& object, const State& state) {
  // The area is widened for fingers, but the clip is not, so nothing can be reached outside its
  // mask's opening.
  const Rect area = TouchArea(Around(state.toWorld, state.rect), unit);
  if (!state.groupsTouchable || !state.clip.Contains(touch) || !area.Contains(touch)) return;
  // The graphic is null in such an item; only `object` tells what was reached.
  Add({nullptr, &object, state.canvas, state.toWorld, state.rect, state.clip, state.mask, state.order,
       state.alpha});
}

void CanvasWalk::Add(const Item& item) {
  // Comparing with the last item is enough: as long as no neighbours differ, all have the same
  // order and sorting can be left out.
  if (!items.empty() && items.back().order != item.order) mixed = true;
  items.push_back(item);
}

const std::vector<CanvasWalk::Item>& CanvasWalk::Sorted() {
  if (std::exchange(mixed, false))
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) { return a.order < b.order; });
  return items;
}

}  // namespace Engine
