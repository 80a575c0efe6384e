/*
 * Works out in fixed steps how a ball flies, bounces and meets boxes. Given a direction of length
 * 1, SweepBall yields the distance to a contact and its normal, which WithRoundBack may tilt.
 * Bounce mirrors the velocity about such a normal, and Move carries the ball one step further.
 */
#include "features/brick_breaker/brick_breaker_ball.h"

#include <algorithm>
#include <cmath>

namespace Game {

using Engine::Rect;
using Engine::Vec2;

namespace {

/// What a bounce leaves of the speed across, and of the speed upwards.
constexpr float HorizontalReflection = 0.85f, VerticalReflection = 0.95f;
/// Speed that a ball gains downwards in each step; twice as much while it rises above that height.
constexpr float Pull = 0.8f, ElevatedPull = 2, ElevatedHeight = 3.25f;

// Square roots come out the same on every machine; `std::hypot` doesn't have to.
float LengthOf(Vec2 vector) { return std::sqrt(vector.x * vector.x + vector.y * vector.y); }
float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

}  // namespace

Vec2 Normalised(Vec2 vector) {
  const float length = LengthOf(vector);
  return length > 1e-5f ? vector / length : Vec2();
}

// The ball

bool BrickBreakerBall::HasCollidedWith(int collidable) const {
  // Free slots hold -1, so that can't be the id of a collidable.
  return std::find(collidables.begin(), collidables.end(), collidable) != collidables.end();
}

Vec2 BrickBreakerBall::Direction(float degrees) {
  const double angle = degrees * 0.017453292519943295;
  return {static_cast<float>(std::sin(angle)), static_cast<float>(-std::cos(angle))};
}

Vec2 BrickBreakerBall::Limited(Vec2 velocity) {
  const float speed = LengthOf(velocity);
  return speed > SpeedLimit ? velocity * (SpeedLimit / speed) : velocity;
}

Vec2 BrickBreakerBall::Reflect(Vec2 velocity, Vec2 normal) {
  Vec2 reflected = velocity - normal * (2 * Dot(velocity, normal));
  reflected.x *= HorizontalReflection;
  // Upward speed shrinks and downward speed grows: 20 up becomes 19, while 19 down becomes 20.
  reflected.y = reflected.y > 0 ? reflected.y * VerticalReflection : reflected.y / VerticalReflection;
  return Limited(reflected);
}

void BrickBreakerBall::Bounce(Vec2 normal) {
  hasBounced = true;
  velocity = Reflect(velocity, normal);
}

void BrickBreakerBall::Move() {
  place += velocity * StepSeconds;
  if (!hasBounced) return;
  // Applied once per step, after the place has moved: 0.8 each time, or 1.6 while rising above
  // 3.25.
  velocity.y -= Pull * (place.y > ElevatedHeight && velocity.y > 0 ? ElevatedPull : 1);
  velocity = Limited(velocity);
}

// Meeting a box, whose corners are round for a ball

std::optional<BrickBreakerMeeting> SweepBall(Vec2 from, Vec2 direction, float way, const Rect& box) {
  constexpr float R = BrickBreakerBall::Radius;
  const Vec2 low = box.Min(), high = box.Max(), to = from + direction * way;
  // The box around the whole way misses the box grown by the radius, so nothing below could be
  // met.
  if (std::max(from.x, to.x) < low.x - R || std::min(from.x, to.x) > high.x + R ||
      std::max(from.y, to.y) < low.y - R || std::min(from.y, to.y) > high.y + R)
    return {};
  const Vec2 nearest{std::clamp(from.x, low.x, high.x), std::clamp(from.y, low.y, high.y)};
  // The ball overlaps the box already. A normal against its direction sends it back the way it
  // came.
  if (LengthOf(from - nearest) < R) return BrickBreakerMeeting{0, -direction};

  std::optional<BrickBreakerMeeting> first;
  const auto note = [&](float distance, Vec2 normal) {
    if (distance >= 0 && distance <= way && (!first || distance < first->way)) first = {distance, normal};
  };
  if (direction.y != 0) {
    // Moving down it can enter through the top edge, moving up through the bottom one. From y = 5
    // straight down onto an edge at 2, the centre stops at 2.25, after 2.75.
    const float side = direction.y < 0 ? 1.0f : -1.0f;
    const float distance = ((side > 0 ? high.y + R : low.y - R) - from.y) / direction.y;
    const float x = from.x + direction.x * distance;
    // Past the ends of the edge the corner circles below decide.
    if (x >= low.x && x <= high.x) note(distance, {0, side});
  }
  if (direction.x != 0) {
    const float side = direction.x < 0 ? 1.0f : -1.0f;
    const float distance = ((side > 0 ? high.x + R : low.x - R) - from.x) / direction.x;
    const float y = from.y + direction.y * distance;
    if (y >= low.y && y <= high.y) note(distance, {side, 0});
  }
  for (const Vec2 corner : {low, Vec2(low.x, high.y), Vec2(high.x, low.y), high}) {
    const Vec2 there = corner - from;
    // `aside` is the square of half the chord through the corner's circle. A corner 3 ahead and
    // 0.15 off the line gives 0.0625 - 0.0225 = 0.04, so the contact is at 3 - 0.2 = 2.8.
    const float along = Dot(there, direction), aside = R * R - (Dot(there, there) - along * along);
    if (aside <= 0) continue;
    const float distance = along - std::sqrt(aside);
    note(distance, (from + direction * distance - corner) / R);
  }
  return first;
}

BrickBreakerMeeting WithRoundBack(const BrickBreakerMeeting& met, Vec2 place, const Rect& box) {
  constexpr float Round = 0.25f, Leaning = 0.06f;
  // Contacts with a slanted or sideways normal stay as they are.
  if (met.normal.x != 0 || std::abs(met.normal.y) != 1) return met;
  const float half = box.width / 2;
  // Across the box the first term runs from -0.94 to 1.06, so even in the middle the normal leans
  // by 0.015. The width must not be 0.
  return {met.way, Normalised({Round * ((place.x - box.x - half) / half + Leaning), met.normal.y})};
}

}  // namespace Game
