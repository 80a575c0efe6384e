#pragma once

#include <string>

#include "engine/data/template.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/brick_breaker/brick_breaker_field.h"

namespace Engine {
class Image;
class SpriteRenderer;
class Text;
class TrailRenderer;
}  // namespace Engine

namespace Game {

/// What is left of an enemy's health. Seen as soon as something is missing.
class BrickBreakerEnemyHealthBarController : public Engine::Component {
 public:
  void UpdateHealth(int current, int most);
  void HideHealthBar() { Self().SetActive(false); }

 private:
  Engine::Ref<Engine::Image> healthBarFill;
  Engine::Ref<Engine::Text> healthBarText;
  /// As its template has it.
  float size = 0;
  BOOST_DESCRIBE_CLASS(BrickBreakerEnemyHealthBarController, (), (), (), (healthBarFill, healthBarText))
};

/// How something in the sand looks and sounds. What becomes of it is decided by the field. Its object stands in the
/// upper left of its cells.
class BrickBreakerEnemyItemBase : public Engine::Component {
 public:
  virtual void Initialize(const BrickBreakerField& field, int id);
  /// Out of sight until the wave has passed.
  void Bury();
  void TriggerSpawnAnimation();
  /// Called back by the boss.
  void Resurrect();
  void ShowSummoning();

  virtual void ShowHealth(const BrickBreakerField::Enemy& enemy);
  void TookHit(const BrickBreakerField::Enemy& enemy);
  /// It goes by itself.
  virtual void Die();

 protected:
  void OnCreate() override;

  BrickBreakerEnemyItemType itemType = BrickBreakerEnemyItemType::None;
  Engine::Ref<Engine::ClipPlayer> player;
  Engine::Ref<Engine::ParticleEmitter> hitPS, diePS;
  /// Behind those that walk.
  Engine::Ref<Engine::TrailRenderer> trail;

  /// Its answer to a hit, beside sound and particles.
  virtual void PlayHit();
  void GoAfter(float seconds);

 private:
  Engine::Task<> PlayIdle(float least, float most);
  void Rest();

  Engine::Template healthBarTemplate;
  Engine::Ref<BrickBreakerEnemyHealthBarController> healthBar;
  Engine::Routine idle;
  bool isDying = false;
  BOOST_DESCRIBE_CLASS(BrickBreakerEnemyItemBase, (), (itemType, player, hitPS, diePS, trail), (),
                       (healthBarTemplate))
};

/// A barrel. Ropes show which ones burst together.
class BrickBreakerConnectedEnemy : public BrickBreakerEnemyItemBase {
 public:
  void Initialize(const BrickBreakerField& field, int id) override;
  void ShowHealth(const BrickBreakerField::Enemy& enemy) override;
  void Die() override;

 protected:
  void PlayHit() override;

 private:
  std::string picture;
  Engine::Ref<Engine::SpriteRenderer> barrel;
  Engine::Ref<Engine::Object> barrelShadow, ropeLeft, ropeRight, ropeTop, ropeBottom;
  /// By group.
  std::vector<Engine::Ref<Engine::ParticleEmitter>> barrelDieParticles;
  Engine::Tween punch;
  BOOST_DESCRIBE_CLASS(BrickBreakerConnectedEnemy, (BrickBreakerEnemyItemBase), (), (),
                       (barrel, barrelShadow, ropeLeft, ropeRight, ropeTop, ropeBottom, barrelDieParticles))
};

/// The crab in the armchair, the last one to go.
class BrickBreakerBossEnemy : public BrickBreakerEnemyItemBase {
 public:
  void Die() override;
  BOOST_DESCRIBE_CLASS(BrickBreakerBossEnemy, (BrickBreakerEnemyItemBase), (), (), ())
};

/// A ball in the sand. When it is hit it flies to the others.
class BrickBreakerCollectibleBall : public BrickBreakerEnemyItemBase {
 public:
  void Die() override;
  /// Where they are, in the world.
  Engine::Vec2 targetPosition;

 private:
  Engine::Ref<Engine::SpriteRenderer> collectibleVisuals;
  BOOST_DESCRIBE_CLASS(BrickBreakerCollectibleBall, (BrickBreakerEnemyItemBase), (), (), (collectibleVisuals))
};

}  // namespace Game
