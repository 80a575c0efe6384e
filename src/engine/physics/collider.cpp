#include "engine/physics/collider.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "engine/core/object.h"
#include "engine/data/register.h"

namespace Engine {

COMPONENT(Collider)

namespace {

std::vector<Collider*>& Running() {
  static std::vector<Collider*> all;
  return all;
}

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

float SignedArea(const std::vector<Vec2>& outline) {
  float area = 0;
  for (std::size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
  return area;
}

bool Contains(const std::vector<Vec2>& outline, Vec2 point) {
  for (std::size_t i = 0; i < outline.size(); ++i)
    if (Cross(outline[(i + 1) % outline.size()] - outline[i], point - outline[i]) < 0) return false;
  return outline.size() > 2;
}

/// One side of an outline, and the way out of it.
struct Side {
  Vec2 from, along, out;
  float length;

  Side(Vec2 from, Vec2 to) : from(from), along(to - from), length(along.Length()) {
    if (length > 0) along = along / length;
    out = {along.y, -along.x};
  }
  Vec2 NearestTo(Vec2 point) const { return from + along * std::clamp(Dot(point - from, along), 0.f, length); }
};

/// What a circle touches where it stands: the nearest side.
std::optional<SweepHit> TouchAtRest(const std::vector<Vec2>& outline, Vec2 center, float radius) {
  const bool isInside = Contains(outline, center);
  float nearest = std::numeric_limits<float>::max();
  SweepHit hit;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Side side(outline[i], outline[(i + 1) % outline.size()]);
    const Vec2 point = side.NearestTo(center);
    const float distance = (center - point).Length();
    if (distance >= nearest) continue;
    nearest = distance;
    hit.point = point;
    hit.normal = isInside || distance == 0 ? side.out : (center - point) / distance;
  }
  if (isInside || nearest < radius) return hit;
  return {};
}

/// How far along `direction` the circle comes until it touches that corner; nothing when it passes it.
std::optional<float> DistanceToCorner(Vec2 corner, Vec2 center, float radius, Vec2 direction) {
  const Vec2 to = corner - center;
  const float ahead = Dot(to, direction), aside = Cross(direction, to);
  if (ahead <= 0 || std::abs(aside) > radius) return {};
  return ahead - std::sqrt(radius * radius - aside * aside);
}

std::optional<SweepHit> Sweep(const std::vector<Vec2>& outline, Vec2 center, float radius, Vec2 way) {
  if (auto touching = TouchAtRest(outline, center, radius)) return touching;
  const float length = way.Length();
  if (length == 0) return {};
  const Vec2 direction = way / length;
  std::optional<SweepHit> first;
  const auto consider = [&](float distance, Vec2 point, Vec2 normal) {
    if (distance <= length && (!first || distance < first->distance))
      first = SweepHit{nullptr, std::max(distance, 0.f), point, normal};
  };
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Side side(outline[i], outline[(i + 1) % outline.size()]);
    const float approach = -Dot(direction, side.out);
    if (approach > 0) {
      const float distance = (Dot(center - side.from, side.out) - radius) / approach;
      const Vec2 point = center + direction * distance - side.out * radius;
      const float place = Dot(point - side.from, side.along);
      if (distance > -0.0001f && place >= 0 && place <= side.length) consider(distance, point, side.out);
    }
    if (const auto distance = DistanceToCorner(side.from, center, radius, direction); distance && radius > 0)
      consider(*distance, side.from, (center + direction * *distance - side.from) / radius);
  }
  return first;
}

bool IsOn(const Collider& collider, std::uint32_t layers) { return layers >> collider.Self().Layer() & 1; }

}  // namespace

void Collider::OnEnable() { Running().push_back(this); }
void Collider::OnDisable() { std::erase(Running(), this); }

std::vector<Vec2> Collider::Outline() const {
  std::vector<Vec2> outline = corners;
  if (outline.empty()) {
    const Vec2 half = size / 2;
    outline = {offset - half, offset + Vec2{half.x, -half.y}, offset + half, offset + Vec2{-half.x, half.y}};
  }
  const Transform2D toWorld = Self().ToWorld();
  for (Vec2& corner : outline) corner = toWorld.Apply(corner);
  if (SignedArea(outline) < 0) std::reverse(outline.begin(), outline.end());
  return outline;
}

std::vector<Collider*> Collider::OverlapPoint(Vec2 point, std::uint32_t layers) {
  std::vector<Collider*> found;
  for (Collider* collider : Running())
    if (IsOn(*collider, layers) && Contains(collider->Outline(), point)) found.push_back(collider);
  std::stable_sort(found.begin(), found.end(), [](const Collider* a, const Collider* b) {
    return a->Self().Position().z < b->Self().Position().z;
  });
  return found;
}

std::vector<SweepHit> Collider::SweepCircle(Vec2 from, float radius, Vec2 way, std::uint32_t layers) {
  std::vector<SweepHit> hits;
  for (Collider* collider : Running()) {
    if (!IsOn(*collider, layers)) continue;
    if (auto hit = Sweep(collider->Outline(), from, radius, way)) {
      hit->collider = collider;
      hits.push_back(*hit);
    }
  }
  std::stable_sort(hits.begin(), hits.end(),
                   [](const SweepHit& a, const SweepHit& b) { return a.distance < b.distance; });
  return hits;
}

}  // namespace Engine
