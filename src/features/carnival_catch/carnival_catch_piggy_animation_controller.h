#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class ClipPlayer;
class ParticleEmitter;
class SpriteRenderer;
}  // namespace Engine

namespace Game {

struct CarnivalCatchBotColorVisuals;

/// A partner's piggy, and the crown that comes after it.
class CarnivalCatchPiggyAnimationController : public Engine::Component {
 public:
  void Initialize(const CarnivalCatchBotColorVisuals& visuals);
  /// Still: empty (0) to quite full (3).
  void UpdateFillAmount(int level);
  /// A `PiggyMovement` of the machine's bar. The last one bursts the piggy; then nothing is left of it.
  Engine::Task<> PlayAnimation(int movement);
  /// Nothing is left of it now.
  void FinishBurst();
  /// In the piggy's place.
  void ShowCrown();
  Engine::Task<> CrownSpawnAnimation();
  void PlayCrownJumpAnimation();

 protected:
  void OnCreate() override;

 private:
  void Crack();

  Engine::Ref<Engine::ClipPlayer> piggy;
  Engine::Ref<Engine::Object> figure;
  Engine::Ref<Engine::SpriteRenderer> crownSpriteRenderer;
  Engine::Ref<Engine::ParticleEmitter> crownParticle, blastParticles;
  Engine::Vec3 crownPlace, crownScale;
  Engine::Tween crownJumpSequence;
  bool isCracked = false;
  BOOST_DESCRIBE_CLASS(CarnivalCatchPiggyAnimationController, (), (), (),
                       (piggy, figure, crownSpriteRenderer, crownParticle, blastParticles))
};

}  // namespace Game
