/*
 * Checks which box colliders are found at a point and what a moving circle meets, with numbers
 * that can be worked out on paper. Boxes are placed through their objects, so position, rotation,
 * scale, layer and activity all enter into the results, and both queries return the nearest first.
 */
#include "engine/physics/collider.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"

namespace Engine {
namespace {

struct ColliderTest : testing::Test {
  World world;

  // The place is the middle of the box: a size of 2 reaches 1 to either side.
  static Collider& MakeBox(Vec3 place, Vec2 size = {2, 2}, int layer = 0) {
    Object& object = Object::Make("box");
    object.SetPosition(place);
    object.SetLayer(layer);
    auto& box = object.Add<Collider>();
    box.size = size;
    return box;
  }
};

TEST_F(ColliderTest, IsFoundByPointsWhereItsObjectIs) {
  Collider& box = MakeBox({10, 0, 0});
  Collider& nearer = MakeBox({10, 0, -1}, {4, 1}, 7);
  using Found = std::vector<Collider*>;
  // The smaller z comes first, though it was made later.
  EXPECT_EQ(Collider::OverlapPoint({10, 0}), (Found{&nearer, &box}));
  // The second argument is a mask with one bit for a layer.
  EXPECT_EQ(Collider::OverlapPoint({10, 0}, 1u << 0), Found{&box});
  EXPECT_EQ(Collider::OverlapPoint({11.5f, 0}), Found{&nearer});
  box.Self().SetRotation(45);
  // Turned by 45 degrees the corner points up and reaches 1.41. Half the scale brings that to
  // 0.71, and the mirrored x must not turn the box inside out.
  EXPECT_EQ(Collider::OverlapPoint({10, 1.3f}), Found{&box});
  box.Self().SetLocalScale({-0.5f, 0.5f, 1});
  EXPECT_EQ(Collider::OverlapPoint({10, 1.3f}), Found{});
  EXPECT_EQ(Collider::OverlapPoint({10, 0.6f}), Found{&box});
  nearer.Self().SetActive(false);
  EXPECT_EQ(Collider::OverlapPoint({10, 0}), Found{&box});
}

struct Sweep {
  Vec2 from, way;
  float radius;
  /// Below 0: nothing is met.
  float distance;
  Vec2 point, normal;
};

TEST_F(ColliderTest, MeetsCirclesOnTheirWay) {
  MakeBox({0, 0, 0});
  const float diagonal = std::sqrt(0.5f);
  // The box reaches from -1 to 1. A circle of radius 0.5 falling from 5 touches the top at 1.5,
  // after 3.5. At x = 1.4 it is 0.4 beside the corner, so it touches 0.3 above it, after 3.7, with
  // the normal (0.4, 0.3) / 0.5.
  const Sweep sweeps[] = {
      {{0, 5}, {0, -10}, 0.5f, 3.5f, {0, 1}, {0, 1}},
      {{0, 5}, {0, -3}, 0.5f, -1, {}, {}},                      // not that far
      {{0, 5}, {0, 3}, 0.5f, -1, {}, {}},                       // away from it
      {{1.4f, 5}, {0, -10}, 0.5f, 3.7f, {1, 1}, {0.8f, 0.6f}},  // on the corner
      {{1.6f, 5}, {0, -10}, 0.5f, -1, {}, {}},                  // just beside it
      {{3, 3}, {-5, -5}, 1, std::sqrt(8.f) - 1, {1, 1}, {diagonal, diagonal}},
      {{0, 1.2f}, {0, 5}, 0.5f, 0, {0, 1}, {0, 1}},  // touches already
      {{0.9f, 0}, {0, 0}, 0.1f, 0, {1, 0}, {1, 0}},  // stands inside
      {{0, 5}, {0, -10}, 0, 4, {0, 1}, {0, 1}},      // a ray
  };
  for (const Sweep& sweep : sweeps) {
    SCOPED_TRACE(&sweep - sweeps);
    const auto hits = Collider::SweepCircle(sweep.from, sweep.radius, sweep.way);
    // An assertion, since the lines below read the first hit.
    ASSERT_EQ(hits.size(), sweep.distance < 0 ? 0 : 1);
    if (hits.empty()) continue;
    EXPECT_NEAR(hits[0].distance, sweep.distance, 1e-4);
    EXPECT_NEAR((hits[0].point - sweep.point).Length(), 0, 1e-4);
    EXPECT_NEAR((hits[0].normal - sweep.normal).Length(), 0, 1e-4);
  }
}

TEST_F(ColliderTest, MeetsTheNearestFirst) {
  Collider& far = MakeBox({0, -4, 0});
  Collider& near = MakeBox({0, 0, 0});
  // Corners replace the square with a diamond.
  near.corners = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  const auto hits = Collider::SweepCircle({0, 5}, 0.25f, {0, -20});
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_EQ(hits[0].collider, &near);
  EXPECT_EQ(hits[1].collider, &far);
}

}  // namespace
}  // namespace Engine
