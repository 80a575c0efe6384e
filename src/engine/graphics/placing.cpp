#include "engine/graphics/placing.h"

#include <cmath>
#include <utility>

#include "engine/graphics/texture.h"

namespace Engine {
namespace {

constexpr float Near = 1e-3f;

}  // namespace

Placing::Placing(Painter& painter, const Rect& rect) : painter(painter) {
  const Transform2D& m = painter.state.toPixels;
  const Vec2 scale = painter.PixelsPerUnit();
  width = rect.width * scale.x;
  height = rect.height * scale.y;
  if (!(scale.x > 0 && scale.y > 0)) return;
  const Vec2 corner = m.Apply({rect.x, rect.y + rect.height});
  toPixels = {m.a / scale.x, m.b / scale.x, -m.c / scale.y, -m.d / scale.y, corner.x, corner.y};
  isSharp = painter.state.rests && std::abs(toPixels.a - 1) < Near && std::abs(toPixels.d - 1) < Near;
  if (isSharp) {
    const float left = std::round(corner.x), top = std::round(corner.y);
    width = std::round(corner.x + width) - left;
    height = std::round(corner.y + height) - top;
    toPixels = {1, 0, 0, 1, left, top};
  }
  fromPixels = toPixels.Inverse();
}

void Placing::Flip(bool x, bool y) {
  flipped = x || y;
  flip = {x ? -1.f : 1.f, 0, 0, y ? -1.f : 1.f, x ? width : 0, y ? height : 0};
}

void Placing::Fill(const Fitting& fitting) {
  const float amount = std::clamp(fitting.amount, 0.f, 1.f);
  if (fitting.fill == Fitting::Fill::All || amount == 1) return;
  parts.clear();
  if (amount == 0) return;
  const auto edge = [&](float f) { return isSharp ? std::round(f) : f; };
  if (fitting.fill == Fitting::Fill::Horizontal) {
    const float x = edge(width * (fitting.reversed ? 1 - amount : amount));
    parts = {{fitting.reversed ? HalfPlane{-1, 0, -x} : HalfPlane{1, 0, x}}};
  } else if (fitting.fill == Fitting::Fill::Vertical) {
    const float y = edge(height * (fitting.reversed ? amount : 1 - amount));
    parts = {{fitting.reversed ? HalfPlane{0, 1, y} : HalfPlane{0, -1, -y}}};
  } else {
    // With the clock from the top: right of the line upwards, and on this side of the hand.
    const float turn = amount * 6.2831853f, side = fitting.reversed ? -1 : 1;
    const Vec2 middle{width / 2, height / 2};
    const auto through = [&](float x, float y) { return HalfPlane{x, y, x * middle.x + y * middle.y}; };
    const HalfPlane first = through(-side, 0), second = through(side, 0);
    const HalfPlane hand = through(side * std::cos(turn), std::sin(turn));
    if (amount <= 0.5f)
      parts = {{first, hand}};
    else
      parts = {{first}, {second, hand}};
  }
}

void Placing::SetPaint(const Texture* texture, const Color& color, const Look& look) {
  shape.texture = texture;
  shape.edition = texture ? texture->Edition() : 0;
  shape.tint = Tint::Of(color, painter.state.alpha);
  shape.mask = painter.state.mask;
  shape.tone = look.tone;
  shape.adds = look.adds;
}

void Placing::Draw(const Rect& box, const Rect& texels) {
  if (box.width <= 0 || box.height <= 0) return;
  const float x = texels.width / box.width, y = texels.height / box.height;
  Transform2D texelOfFrame{x, 0, 0, y, texels.x - box.x * x, texels.y - box.y * y};
  const Vec2 least = box.Min(), most = box.Max();
  Polygon polygon{least, {most.x, least.y}, most, {least.x, most.y}};
  if (flipped) {
    texelOfFrame = texelOfFrame * flip;  // it is its own way back
    for (Vec2& corner : polygon) corner = flip.Apply(corner);
  }
  for (const auto& part : parts) {
    Polygon shown = polygon;
    for (const HalfPlane& edge : part) shown = Cut(shown, edge);
    if (shown.size() < 3) continue;
    Add(shown, texelOfFrame);
    if (shine > 0 && shine < 1) AddShine(shown, texelOfFrame);
  }
}

void Placing::DrawPlain(const Rect& box) {
  const Texture* texture = std::exchange(shape.texture, nullptr);
  Draw(box, {});
  shape.texture = texture;
}

Placing::Polygon Placing::Cut(const Polygon& polygon, const HalfPlane& edge) {
  const auto outside = [&](Vec2 p) { return edge.x * p.x + edge.y * p.y - edge.limit; };
  Polygon cut;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
    const float outA = outside(a), outB = outside(b);
    if (outA <= 0) cut.push_back(a);
    if ((outA < 0 && outB > 0) || (outA > 0 && outB < 0)) cut.push_back(Lerp(a, b, outA / (outA - outB)));
  }
  return cut;
}

void Placing::Add(const Polygon& polygon, const Transform2D& texelOfFrame) {
  shape.SetTexels(texelOfFrame * fromPixels);
  // More than four corners: several shapes with common edges.
  for (std::size_t i = 1; i + 1 < polygon.size(); i += 2) {
    shape.cornerCount = i + 2 < polygon.size() ? 4 : 3;
    shape.corners[0] = toPixels.Apply(polygon[0]);
    for (int k = 1; k < shape.cornerCount; ++k) shape.corners[k] = toPixels.Apply(polygon[i + k - 1]);
    const auto& s = painter.state;
    shape.SetBox({s.left, s.top, s.right, s.bottom});
    if (!shape.box.IsEmpty()) painter.list->shapes.push_back(shape);
  }
}

void Placing::AddShine(const Polygon& polygon, const Transform2D& texelOfFrame) {
  constexpr float Slant = 0.35f, Strength = 0.28f;
  const float reach = 0.15f * (width + height), whole = width + Slant * height;
  const float middle = -reach + (whole + 2 * reach) * shine;
  const Shape plain = shape;
  shape.tone = Look::Tone::Silhouette;
  shape.adds = true;
  shape.runs = true;
  // Left and right of its middle the light fades.
  for (const float side : {-1.f, 1.f}) {
    const HalfPlane inner{-side, -side * Slant, -side * middle};
    const HalfPlane outer{side, side * Slant, side * middle + reach};
    const Polygon lit = Cut(Cut(polygon, inner), outer);
    if (lit.size() < 3) continue;
    const Tint full = Tint::Of({}, Strength * plain.tint.a / 255), change = full * (-side / reach);
    const Transform2D& f = fromPixels;
    shape.tint = full - change * middle + change * (f.tx + Slant * f.ty);
    shape.tintX = change * (f.a + Slant * f.b);
    shape.tintY = change * (f.c + Slant * f.d);
    Add(lit, texelOfFrame);
  }
  shape = plain;
}

}  // namespace Engine
