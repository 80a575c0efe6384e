/*
 * Draws the canvases for a camera. It gathers the graphics of all roots within the camera's reach
 * in a CanvasWalk, then paints them in sorted order. Neighbours with the same mask and clip share
 * one saved painter state, so that the cutting isn't repeated for each graphic.
 */
#include <typeinfo>

#include "engine/canvas/canvas_walk.h"
#include "engine/canvas/mask.h"
#include "engine/core/guard.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"

namespace Engine {
namespace {

void CutMasks(Painter& painter, const CanvasWalk& walk, int index) {
  if (index < 0) return;
  const CanvasWalk::ShapedMask& shaped = walk.Masks()[index];
  // The outer masks first, down to index -1, where the chain ends.
  CutMasks(painter, walk, shaped.outer);
  painter.SetSpace(shaped.toWorld);
  shaped.mask->Cut(painter, shaped.rect);
}

// A thousandth of the view may be missing at each edge, so that rounding doesn't decide.
bool Covers(const Rect& rect, const Rect& view) {
  const Vec2 slack = view.Size() * 0.001f;
  return rect.Contains(view.Min() + slack) && rect.Contains(view.Max() - slack);
}

void DrawCanvases(Painter& painter, const Camera& camera) {
  const Rect view = camera.WorldRect();
  CanvasWalk walk(view, camera.layers);
  for (Canvas* root : Canvas::Roots()) {
    if (!root->IsInReach(camera)) continue;
    // What is laid out for the window stays off the pictures of other cameras.
    if (dynamic_cast<ScreenCanvas*>(root) && root->camera != &camera) {
      const Rect seen = Overlap(view, Around(root->Self().ToWorld(), root->Self().LocalRect()));
      if (seen.width <= 0 || seen.height <= 0) continue;
    }
    walk.Add(*root);
  }

  const auto& items = walk.Sorted();
  const CanvasWalk::Item* cutFor = nullptr;
  for (const auto& item : items) {
    // `cutFor` is the item whose cut is in force. Another mask or clip drops it by Restore and
    // starts afresh from Save, since a cut can't be widened again.
    if (!cutFor || item.mask != cutFor->mask || item.clip != cutFor->clip) {
      if (cutFor) painter.Restore();
      painter.Save();
      cutFor = &item;
      if (item.clip != CanvasWalk::Everywhere) {
        // The clip is in world coordinates, so the space of the item before must not apply to it.
        painter.SetSpace({});
        painter.Clip(item.clip);
      }
      CutMasks(painter, walk, item.mask);
    }
    const Painter::Kept kept(painter);
    painter.SetSpace(item.toWorld);
    if (item.alpha < 1 && Covers(Around(item.toWorld, item.rect), view)) painter.KeepBelow();
    painter.Fade(item.alpha);
    Guarded(typeid(*item.graphic).name(), [&] { item.graphic->Draw(painter, item.rect); });
  }
  if (cutFor) painter.Restore();
}

// Its initialisation registers the drawing when the program starts; the comma only yields a value
// to store.
[[maybe_unused]] const bool added = (Camera::AddDrawing(DrawCanvases), true);

}  // namespace
}  // namespace Engine
