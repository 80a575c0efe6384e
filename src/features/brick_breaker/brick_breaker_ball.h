#pragma once

#include <array>
#include <optional>

#include "engine/core/geometry.h"

namespace Game {

/// How a ball of the cannon flies and bounces. Lengths are the world's units.
struct BrickBreakerBall {
  static constexpr float StepSeconds = 0.02f;
  static constexpr float Radius = 0.25f, Speed = 23, SpeedLimit = 30;
  /// Beyond them it is gone.
  static constexpr float Top = 10, Bottom = -16;

  int id = 0;
  Engine::Vec2 place, velocity;
  /// It flies straight until its first bounce; from then on it is pulled down.
  bool hasBounced = false;
  /// What it bounced off in the last step: not twice in a row.
  static constexpr std::size_t MostContacts = 4;
  std::array<int, MostContacts> collidables{-1, -1, -1, -1};

  bool HasCollidedWith(int collidable) const;
  bool IsOffScreen() const { return place.y > Top || place.y < Bottom; }
  void Bounce(Engine::Vec2 normal);
  void Move();

  /// A cannon that is turned by 0 degrees fires straight down.
  static Engine::Vec2 Direction(float degrees);
  static Engine::Vec2 Reflect(Engine::Vec2 velocity, Engine::Vec2 normal);
  static Engine::Vec2 Limited(Engine::Vec2 velocity);
};

/// Where a ball meets something on its way.
struct BrickBreakerMeeting {
  /// How far it comes.
  float way = 0;
  Engine::Vec2 normal;
};

/// A ball on its way along a direction of length 1; none when it comes past. One that is inside already bounces
/// back.
std::optional<BrickBreakerMeeting> SweepBall(Engine::Vec2 from, Engine::Vec2 direction, float way,
                                             const Engine::Rect& box);
/// What lies in the sand has a round back that leans a little, so that no ball comes to rest on it. `place` is the
/// ball's where they meet.
BrickBreakerMeeting WithRoundBack(const BrickBreakerMeeting& met, Engine::Vec2 place, const Engine::Rect& box);
/// 0, 0 for what has no length.
Engine::Vec2 Normalised(Engine::Vec2 vector);

}  // namespace Game
