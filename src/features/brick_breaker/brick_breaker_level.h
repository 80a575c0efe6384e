#pragma once

#include "features/brick_breaker/brick_breaker_cannon_controller.h"
#include "features/brick_breaker/brick_breaker_event_manager.h"
#include "features/brick_breaker/brick_breaker_stage_controller.h"
#include "features/mini_games/mini_game_gameplay_controller.h"

namespace Engine {
class Camera;
class SpriteRenderer;
}  // namespace Engine

namespace Game {

class BrickBreakerRewardStageController;
class BrickBreakerTutorialController;
class BrickBreakerWaveController;
class MiniGameScene;

/// The beach: a wave brings the stage, the cannon clears it, a chest may come, and the next wave. What is saved has
/// always moved on already when this shows it, so the level can be left at any moment.
class BrickBreakerLevel : public MiniGameLevel {
 public:
  void StartLevel() override;
  void HaltLevel() override;

  BrickBreakerEventManager& Manager() const;
  MiniGameScene& Scene() const;
  const BrickBreakerField& Field() const { return stageController->Field(); }
  BrickBreakerStageController& Stage() const { return *stageController; }
  BrickBreakerCannonController& Cannon() const { return *cannonController; }

  bool CanAim() const;
  /// For a ticket.
  void Throw(float angle);
  /// Where collected balls go, in the world.
  Engine::Vec2 BallCounterPlace() const;

  // What the beach tells
  void OnWaveReflow(int row);
  void OnAllBallsStopped();
  void OnStageOver();

 private:
  std::string StageTitle() const;
  Engine::Task<> BringStage();
  Engine::Task<> BringChest(ChestData chest);
  Engine::Task<> GoOn();
  void FinishEvent(bool isFromLevelStart);

  Engine::Ref<BrickBreakerStageController> stageController;
  Engine::Ref<BrickBreakerCannonController> cannonController;
  Engine::Ref<BrickBreakerWaveController> waveController;
  Engine::Ref<BrickBreakerRewardStageController> rewardStageController;
  Engine::Ref<BrickBreakerTutorialController> tutorialController;
  Engine::Ref<Engine::ParticleEmitter> waveClearParticles;
  Engine::Ref<Engine::SpriteRenderer> completedDarken;

  /// The stage stands there and wasn't won yet.
  bool isPlaying = false;
  BOOST_DESCRIBE_CLASS(BrickBreakerLevel, (), (), (),
                       (stageController, cannonController, waveController, rewardStageController,
                        tutorialController, waveClearParticles, completedDarken))
};

class BrickBreakerGameplayController : public MiniGameGameplayController {
 protected:
  std::string Music() const override;
  BOOST_DESCRIBE_CLASS(BrickBreakerGameplayController, (MiniGameGameplayController), (), (), ())
};

/// Shows the whole width of the beach in every window, from the sky with the player's picture down to the sea.
class BrickBreakerCameraController : public Engine::Component {
 protected:
  void OnEnable() override { Fit(); }

 private:
  void OnUpdate() override { Fit(); }
  void Fit();

  Engine::Ref<Engine::Camera> camera;
  float leastWidth = 12.6f, leastHeight = 28.1f, top = 11.1f;
  BOOST_DESCRIBE_CLASS(BrickBreakerCameraController, (), (), (), (camera, leastWidth, leastHeight, top))
};

}  // namespace Game
