#pragma once

#include "engine/data/template.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/brick_breaker/brick_breaker_field.h"

namespace Game {

class BrickBreakerLevel;

/// Turns the cannon to where the player drags, and shows the way that a ball will take.
class BrickBreakerCannonController : public Engine::Component {
 public:
  void Halt();
  /// A ball leaves the barrel.
  void PlayShot();
  /// The player may not aim any more.
  void StopAiming();

 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  void OnPointerDown(Engine::Vec2 screenPoint);
  void OnPointerDrag(Engine::Vec2 way);
  void OnPointerUp();
  bool IsAboveBeach() const;
  void SetAngle(float degrees);

  void ShowPath(const BrickBreakerField::Path& path);
  /// Dots along it from one on; gives the first that is free.
  std::size_t PlaceDots(const std::vector<Engine::Vec2>& points, float gap, float size, std::size_t next);
  void HidePath();
  BrickBreakerLevel& Level() const;

  Engine::Ref<Engine::Object> cannonTransform, aimDot;
  Engine::Ref<Engine::ParticleEmitter> cannonPS;
  Engine::Template dotTemplate;

  float angle = 0;
  bool isDragging = false;
  Engine::Vec2 lastInputPosition;
  /// Seconds without a touch while the player could shoot.
  float inputlessTime = 0;
  std::vector<Engine::Ref<Engine::Object>> dots;
  Engine::Tween punch;
  BOOST_DESCRIBE_CLASS(BrickBreakerCannonController, (), (), (), (cannonTransform, aimDot, cannonPS, dotTemplate))
};

}  // namespace Game
