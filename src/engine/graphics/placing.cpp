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

Sight Placing::Seen() const {
  if (!(width > 0 && height > 0)) return {};
  // Pixels of the target, as shares of the picture.
  const Transform2D& f = fromPixels;
  const auto place = [&](float x, float y) { return f.Apply({x, y}) / Vec2{width, height}; };
  const auto reach = [&](float x, float y) {
    return Vec2{std::abs(f.a) * x + std::abs(f.c) * y, std::abs(f.b) * x + std::abs(f.d) * y} / Vec2{width, height};
  };
  const auto within = [](Vec2 least, Vec2 most) {
    const auto kept = [](float share) { return std::clamp(share, 0.f, 1.f); };
    const Vec2 from{kept(least.x), kept(least.y)}, to{kept(most.x), kept(most.y)};
    return Rect{from.x, from.y, to.x - from.x, to.y - from.y};
  };
  const Painter::State& s = painter.state;
  const auto left = static_cast<float>(s.left), top = static_cast<float>(s.top);
  const auto right = static_cast<float>(s.right), bottom = static_cast<float>(s.bottom);
  const Vec2 middle = place((left + right) / 2, (top + bottom) / 2);
  const Vec2 half = reach(right - left, bottom - top) / 2;
  const Vec2 window =
      reach(static_cast<float>(painter.target.Width()), static_cast<float>(painter.target.Height()));
  const Rect seen = within(middle - half, middle + half);
  return {seen, within(seen.Max() - window, seen.Min() + window)};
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
    FillTurn(fitting, amount);
  }
}

void Placing::FillTurn(const Fitting& fitting, float amount) {
  constexpr float Quarter = 1.5707963f;
  float whole = 4 * Quarter;
  Vec2 pivot{0.5f, 0.5f}, inwards = pivot - fitting.origin;
  if (fitting.fill == Fitting::Fill::Radial180) {
    whole = 2 * Quarter;
    pivot = fitting.origin;
  } else if (fitting.fill == Fitting::Fill::Radial90) {
    whole = Quarter;
    pivot = {fitting.origin.x < 0.5f ? 0.f : 1.f, fitting.origin.y < 0.5f ? 0.f : 1.f};
    inwards = Vec2{0.5f, 0.5f} - pivot;
  }
  // Angles go with the clock from the top. The part lies behind the line where it begins, and before the hand.
  const float side = fitting.reversed ? -1 : 1, begin = std::atan2(inwards.x, inwards.y) - side * whole / 2;
  const float turn = amount * whole;
  const Vec2 middle{pivot.x * width, (1 - pivot.y) * height};
  const auto before = [&](float angle, float way) {
    const float x = way * std::cos(angle), y = way * std::sin(angle);
    return HalfPlane{x, y, x * middle.x + y * middle.y};
  };
  const HalfPlane first = before(begin, -side), second = before(begin, side);
  const HalfPlane hand = before(begin + side * turn, side);
  if (turn <= 2 * Quarter)
    parts = {{first, hand}};
  else
    parts = {{first}, {second, hand}};
}

void Placing::SetPaint(const Texture* texture, const Color& color, const Look& to) {
  look = to;
  shape.texture = texture;
  shape.edition = texture ? texture->Edition() : 0;
  shape.tint = Tint::Of(color, painter.state.alpha);
  shape.mask = painter.state.mask;
  shape.decorates = painter.state.decorates;
  shape.tone = look.tone;
  shape.adds = look.adds;
  paintAlpha = shape.tint.a;
  if (look.gradient != Look::Gradient::None) SetGradient(color.a);
}

void Placing::SetGradient(float alpha) {
  using Gradient = Look::Gradient;
  Tint from = Tint::Of(look.firstColor, painter.state.alpha * alpha);
  Tint to = Tint::Of(look.secondColor, painter.state.alpha * alpha);
  if (look.flipGradient) std::swap(from, to);
  const float share = look.gradient < Gradient::DiagonalLeftToRight ? 1 : 0.5f;
  const Tint change = (to - from) * share;
  const bool toLeft = look.gradient == Gradient::DiagonalRightToLeft;
  const Tint across = look.gradient == Gradient::Vertical ? Tint{} : change * ((toLeft ? -1 : 1) / width);
  const Tint down = look.gradient == Gradient::Horizontal ? Tint{} : change * (1 / height);
  SetTints(toLeft ? from + change : from, across, down);
}

void Placing::SetTints(const Tint& corner, const Tint& across, const Tint& down) {
  const Transform2D& f = fromPixels;
  shape.tint = corner + across * f.tx + down * f.ty;
  shape.tintX = across * f.a + down * f.b;
  shape.tintY = across * f.c + down * f.d;
  shape.runs = true;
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
    if (look.shine > 0 && look.shine < 1) AddShine(shown, texelOfFrame);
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
  const float slant = std::tan(look.shineAngle * 0.0174533f);
  const float reach = look.shineWidth / 2 * (width + height), core = reach * (1 - look.shineSoftness);
  const float middle =
      std::min(slant * height, 0.f) - reach + (width + std::abs(slant) * height + 2 * reach) * look.shine;
  const Shape plain = shape;
  shape.tone = Look::Tone::Silhouette;
  shape.adds = true;
  const Tint full = Tint::Of({}, look.shineBrightness * paintAlpha / 255);
  // It grows brighter up to its core, and fades behind it.
  const struct { float from, to, slope; } bands[] = {{-reach, -core, 1}, {-core, core, 0}, {core, reach, -1}};
  for (const auto& band : bands) {
    if (band.from >= band.to) continue;
    // Between two lines that lean like the band.
    const Polygon lit = Cut(Cut(polygon, {-1, -slant, -middle - band.from}), {1, slant, middle + band.to});
    if (lit.size() < 3) continue;
    const Tint change = band.slope != 0 ? full * (band.slope / (reach - core)) : Tint{};
    SetTints(full - change * (middle - band.slope * core), change, change * slant);
    Add(lit, texelOfFrame);
  }
  shape = plain;
}

}  // namespace Engine
