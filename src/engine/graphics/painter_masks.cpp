/*
 * Turns drawn forms into masks. `MaskWith` and `MaskWithBox` draw their form into the painter's
 * list as usual; `MaskWithShapes` takes it out again, gets a texture of its opacity, and makes
 * that the current mask, linked to the one before. The textures are remembered in `known`, which
 * all painters share without a lock, so only one thread at a time may make masks.
 */
#include <algorithm>
#include <deque>
#include <utility>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

/// Masks mostly stay as they are; the last few are remembered.
struct Known {
  std::uint64_t looks;
  std::shared_ptr<const Texture> cover;
};
// The newest comes first, and finding one doesn't move it, so the one made longest ago goes first.
// Masks in use share ownership of their cover.
std::deque<Known> known;
constexpr std::size_t MostKnown = 12;

/// How opaque the shapes are in this box.
std::shared_ptr<const Texture> CoverOf(DrawList& form, const PixelBox& box) {
  // The cover is only as large as the box, so the shapes move until its corner is at 0, 0.
  for (Shape& shape : form.shapes) shape.Shift(-box.left, -box.top);
  Texture colors(box.Width(), box.Height());
  form.DrawInto(colors, 0);
  auto cover = std::make_shared<Texture>(box.Width(), box.Height(), Texture::Format::Cover);
  for (int y = 0; y < box.Height(); ++y)
    std::transform(colors.ColorRow(y), colors.ColorRow(y) + box.Width(), cover->CoverRow(y),
                   [](std::uint32_t pixel) { return static_cast<std::uint8_t>(pixel >> 24); });
  return cover;
}

}  // namespace

void Painter::MaskWith(SpriteRef sprite, const Rect& rect, const Fitting& fitting, bool hole) {
  const std::size_t first = list->shapes.size();
  // The fading of what is drawn must not thin out the mask.
  const float alpha = std::exchange(state.alpha, 1.f);
  if (sprite) DrawSprite(sprite, rect, {}, fitting);
  state.alpha = alpha;
  MaskWithShapes(first, hole);
}

void Painter::MaskWithBox(const Rect& rect, float radius, bool hole) {
  const std::size_t first = list->shapes.size();
  const float alpha = std::exchange(state.alpha, 1.f);
  FillBox(rect, radius, {});
  state.alpha = alpha;
  MaskWithShapes(first, hole);
}

void Painter::MaskWithShapes(std::size_t first, bool hole) {
  DrawList form;
  form.shapes.assign(list->shapes.begin() + first, list->shapes.end());
  list->shapes.resize(first);
  // Begins inside out, so that the first shape sets all sides: with a clip box from 0 to 100, a
  // shape from 20 to 60 gives exactly that.
  PixelBox box{state.right, state.bottom, state.left, state.top};
  std::uint64_t looks = 0;
  for (Shape& shape : form.shapes) {
    box = {std::min(box.left, shape.box.left), std::min(box.top, shape.box.top),
           std::max(box.right, shape.box.right), std::max(box.bottom, shape.box.bottom)};
    shape.mask = -1;  // the outer masks cut what is drawn, not its mask
    looks = MixLooks(looks, shape.Looks());
  }
  // An empty form lets nothing through, while an empty hole cuts nothing away.
  if (box.IsEmpty()) {
    if (!hole) state.right = state.left;
    return;
  }

  auto found = std::find_if(known.begin(), known.end(), [&](const Known& k) { return k.looks == looks; });
  if (found == known.end()) {
    form.pending = std::exchange(list->pending, {});
    known.push_front({looks, CoverOf(form, box)});
    found = known.begin();
    if (known.size() > MostKnown) known.pop_back();
  }
  // The same cover as a hole, or inside another mask, looks different, so both go in.
  looks = MixLooks(looks, hole);
  if (state.mask >= 0) looks = MixLooks(looks, list->masks[state.mask].looks);
  list->masks.push_back({found->cover, box, hole, state.mask, looks});
  state.mask = static_cast<int>(list->masks.size()) - 1;
  // Around a hole everything stays visible, so the clip box must not shrink.
  if (hole) return;
  state.left = std::max(state.left, box.left);
  state.top = std::max(state.top, box.top);
  state.right = std::min(state.right, box.right);
  state.bottom = std::min(state.bottom, box.bottom);
}

}  // namespace Engine
