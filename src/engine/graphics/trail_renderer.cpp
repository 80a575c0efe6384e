#include "engine/graphics/trail_renderer.h"

#include <algorithm>

#include "engine/core/object.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/painter.h"

namespace Engine {

COMPONENT(TrailRenderer)

namespace {

Rect Around(const std::vector<Vec2>& points, float reach) {
  if (points.empty()) return {};
  Vec2 least = points[0], most = points[0];
  for (const Vec2 p : points) {
    least = {std::min(least.x, p.x), std::min(least.y, p.y)};
    most = {std::max(most.x, p.x), std::max(most.y, p.y)};
  }
  return {least.x - reach, least.y - reach, most.x - least.x + 2 * reach, most.y - least.y + 2 * reach};
}

}  // namespace

void TrailRenderer::Clear() { pieces.clear(); }
void TrailRenderer::OnDisable() {
  WorldRenderer::OnDisable();
  Clear();
}

void TrailRenderer::OnLateUpdate() {
  const double now = Time::Now();
  std::erase_if(pieces, [&](const Piece& piece) { return now - piece.since >= time; });
  const Vec2 place = Self().Position();
  if (emitting && (pieces.empty() || (pieces.back().place - place).Length() > width / 8))
    pieces.push_back({place, now});
}

Rect TrailRenderer::LocalBounds() const {
  const Transform2D toOwn = Self().ToWorld().Inverse();
  std::vector<Vec2> points;
  for (const Piece& piece : pieces) points.push_back(toOwn.Apply(piece.place));
  return Around(points, width);
}

void TrailRenderer::Draw(Painter& painter) {
  std::vector<Vec2> points;
  std::vector<float> widths;
  std::vector<Color> colors;
  for (const Piece& piece : pieces) {
    const float age = std::clamp(static_cast<float>((Time::Now() - piece.since) / std::max(time, 1e-3f)), 0.f, 1.f);
    points.push_back(piece.place);
    widths.push_back(width * (1 - age));
    colors.push_back(Lerp(startColor, endColor, age));
  }
  painter.SetSpace({});
  painter.DrawLine(points, widths, colors);
}

}  // namespace Engine
