/*
 * Draws a sprite, or a plain rectangle of colour where there is none, and tells which touches mean
 * it. `Draw` packs the fields into a `Fitting` for the painter, while `IsHit` goes the other way,
 * from a point back to a place in the picture. Both take the mode from `ModeOf` and the place from
 * `PictureRect`, so a change there moves what is seen and what can be touched together. The sprite
 * itself changes through `SetSprite`, which tells layouts about a new size.
 */
#include "engine/canvas/image.h"

#include <algorithm>
#include <cmath>

#include "engine/data/register.h"
#include "engine/graphics/painter.h"

namespace Engine {

COMPONENT(Image)

namespace {

// `Sliced` holds even for a sprite without borders. `Auto` has to ask the sprite, so without one
// it ends as `Stretched`.
Fitting::Mode ModeOf(Image::Type type, SpriteRef sprite) {
  if (type == Image::Type::Tiled) return Fitting::Mode::Tiled;
  const bool isSliced = type == Image::Type::Sliced || (type == Image::Type::Auto && sprite && sprite->IsSliced());
  return isSliced ? Fitting::Mode::Sliced : Fitting::Mode::Stretched;
}

/// Which part of the picture's side is seen so far along the drawn one, as a share. All lengths are as drawn;
/// `start` and `end` are the borders.
float SeenAt(float at, float length, float start, float end, float picture, bool isTiled) {
  // Borders aren't stretched with the middle, so lengths inside them count one to one, each from
  // its own edge.
  if (at <= start) return at / picture;
  if (length - at <= end) return 1 - (length - at) / picture;
  // With a length of 200, borders of 20 and a picture of 100, the point 110 is 90 into the middle,
  // whose picture part is 60 long. Tiled: 90 mod 60 = 30, so (20 + 30) / 100 = 0.5. Stretched: 90
  // / 160 * 60 = 33.75, so about 0.54.
  const float inner = picture - start - end, way = at - start;
  return (start + (isTiled ? std::fmod(way, inner) : way / (length - start - end) * inner)) / picture;
}

}  // namespace

void Image::SetSprite(SpriteRef to) {
  if (sprite == to) return;
  // Gaining or losing a sprite counts as well, since `PreferredSize` then changes from or to -1.
  const bool resized = !sprite || !to || sprite->Size() != to->Size();
  sprite = to;
  if (resized) RoomChanged();
}

void Image::SetNativeSize() {
  if (sprite) Self().SetSize(sprite->Size());
}

// A picture with borders asks only for these, as its middle can take any length: borders of 12 and
// 8 at a `borderScale` of 2 ask for 40.
float Image::PreferredSize(Axis axis) const {
  if (!sprite) return -1;
  if (!sprite->IsSliced() || type == Type::Simple) return Along(sprite->Size(), axis);
  const Sprite::Border& border = sprite->Slices();
  return (axis == Axis::X ? border.left + border.right : border.top + border.bottom) * borderScale;
}

Rect Image::PictureRect(const Rect& rect) const {
  if (!preserveAspect || !sprite || rect.width <= 0 || rect.height <= 0) return rect;
  const Vec2 size = sprite->Size();
  // The smaller scale fits both sides. A picture of 100 x 50 in 200 x 200 is drawn as 200 x 100,
  // and a pivot of 0.5 puts half of the free 100 below it.
  const float scale = std::min(rect.width / size.x, rect.height / size.y);
  const Vec2 shown = size * scale, corner = rect.Min() + (rect.Size() - shown) * Self().Pivot();
  return {corner.x, corner.y, shown.x, shown.y};
}

void Image::Draw(Painter& painter, const Rect& rect) {
  Fitting fitting;
  // The cast goes by number, so both enums must keep the same order.
  fitting.fill = static_cast<Fitting::Fill>(fill);
  fitting.amount = std::clamp(fillAmount, 0.f, 1.f);
  fitting.reversed = fillReversed;
  fitting.origin = fillOrigin;
  fitting.keepsEnds = cutFromCenterFirst;
  fitting.center = fillCenter;
  fitting.flipX = flipX;
  fitting.flipY = flipY;
  fitting.mirrorX = mirrorX;
  fitting.mirrorY = mirrorY;
  fitting.scale = borderScale;
  fitting.tileScale = tileScale;
  fitting.mode = ModeOf(type, sprite);

  if (sprite) {
    const Rect picture = PictureRect(rect);
    // The outline comes first, so that the picture covers its middle.
    if (outline != Vec2{}) DrawOutline(painter, picture, fitting);
    return painter.DrawSprite(sprite, picture, color, fitting, look);
  }
  // Only the straight fills shorten the plain rectangle. A width of 200 filled to 0.25 leaves 50,
  // and reversed it starts 150 further right.
  Rect shown = rect;
  if (fill == Fill::Horizontal) {
    shown.width *= fitting.amount;
    if (fillReversed) shown.x += rect.width - shown.width;
  } else if (fill == Fill::Vertical) {
    shown.height *= fitting.amount;
    if (fillReversed) shown.y += rect.height - shown.height;
  }
  painter.FillRect(shown, color, look);
}

// The copies share the picture's `fitting`, so they are cut and sliced alike, and its alpha, so
// they fade with it.
void Image::DrawOutline(Painter& painter, const Rect& picture, const Fitting& fitting) const {
  Look shadow;
  shadow.tone = Look::Tone::Silhouette;
  for (const Vec2 way : {Vec2{1, 1}, Vec2{1, -1}, Vec2{-1, 1}, Vec2{-1, -1}}) {
    const Vec2 corner = picture.Min() + outline * way;
    painter.DrawSprite(sprite, {corner.x, corner.y, picture.width, picture.height}, {0, 0, 0, color.a}, fitting,
                       shadow);
  }
}

// An outline may be negative, but it is drawn towards all four corners: {3, -2} adds 3 on the left
// and right, 2 above and below.
Rect Image::DrawnRect(const Rect& rect) const {
  const Vec2 out{std::abs(outline.x), std::abs(outline.y)};
  return {rect.x - out.x, rect.y - out.y, rect.width + 2 * out.x, rect.height + 2 * out.y};
}

bool Image::IsHit(Vec2 point) const {
  if (touchAlpha <= 0 || !sprite) return true;
  const Rect rect = PictureRect(Self().LocalRect());
  if (!rect.Contains(point)) return false;
  const Vec2 at = point - rect.Min();
  const Fitting fitting{.mode = ModeOf(type, sprite), .scale = borderScale, .tileScale = tileScale};
  if (fitting.mode == Fitting::Mode::Stretched) return sprite->AlphaAt(at / rect.Size()) >= touchAlpha;
  const bool isTiled = fitting.mode == Fitting::Mode::Tiled;
  const Sprite::Border& border = sprite->Slices();
  const Vec2 scale = fitting.Zoom(*sprite, rect);
  const Vec2 picture = sprite->Size() * scale;
  // As y goes up, the bottom border is the one at the start.
  const Vec2 seen{SeenAt(at.x, rect.width, border.left * scale.x, border.right * scale.x, picture.x, isTiled),
                  SeenAt(at.y, rect.height, border.bottom * scale.y, border.top * scale.y, picture.y, isTiled)};
  return sprite->AlphaAt(seen) >= touchAlpha;
}

}  // namespace Engine
