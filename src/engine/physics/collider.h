#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace Engine {

/// A form that can be found by a point, or by a circle on its way. It follows its object: place, turn and scale.
///
///   for (Collider* found : Collider::OverlapPoint(camera->ScreenToWorld(touch), 1u << itemLayer)) …
///   for (const SweepHit& hit : Collider::SweepCircle(ball, radius, velocity * step)) …
class Collider : public Component {
 public:
  /// A box of this size around `offset`, in the object's own space …
  Vec2 size{1, 1}, offset;
  /// … or these corners of a convex form, in their order, either way round.
  std::vector<Vec2> corners;

  /// Its corners in the world, against the clock.
  std::vector<Vec2> Outline() const;

  /// All that lie under the point, the nearest to the viewer first. `layers` has a bit for each layer of objects.
  static std::vector<Collider*> OverlapPoint(Vec2 point, std::uint32_t layers = ~0u);
  /// All that a circle meets on its way, the first one first.
  static std::vector<struct SweepHit> SweepCircle(Vec2 from, float radius, Vec2 way, std::uint32_t layers = ~0u);

  BOOST_DESCRIBE_CLASS(Collider, (), (size, offset, corners), (), ())

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

struct SweepHit {
  Collider* collider = nullptr;
  /// How far the circle comes; 0 when it touches from the beginning.
  float distance = 0;
  /// Where they touch, and the direction from there out of the collider; its length is 1.
  Vec2 point, normal;
};

}  // namespace Engine
