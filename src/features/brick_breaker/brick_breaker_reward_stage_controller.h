#pragma once

#include <string>

#include "economy/chests.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

/// A chest in the sand, dug out with four taps. What is in it belongs to the player already.
class BrickBreakerRewardStageController : public Engine::Component {
 public:
  void Initialize(const ChestData& chest);
  /// Until the chest is open and everybody has seen what was in it.
  Engine::Task<> DigOut();
  void Halt();

 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  void OnTap();
  void ShowSand();
  void ShowHint(bool to);

  Engine::Ref<Engine::ClipPlayer> chest;
  std::vector<Engine::Ref<Engine::SpriteRenderer>> sandHills;
  Engine::Ref<Engine::SpriteRenderer> sandBottom;
  Engine::Ref<Engine::ParticleEmitter> chestParticleSystem, tapParticleSystem;
  float tapAnimationDuration = 0.35f;
  /// How high the sand lies after each tap.
  std::vector<float> sandBottomScalesMultiplier{1, 0.91f, 0.83f, 0.745f, 0.66f};

  std::vector<RewardData> rewards;
  float sandBottomScale = 0;
  int tapCount = 0;
  bool canTap = false;
  /// Seconds since the last tap; below 0 while nobody counts them.
  float inputlessTimer = -1;
  BOOST_DESCRIBE_CLASS(BrickBreakerRewardStageController, (), (), (),
                       (chest, sandHills, sandBottom, chestParticleSystem, tapParticleSystem, tapAnimationDuration,
                        sandBottomScalesMultiplier))
};

}  // namespace Game
