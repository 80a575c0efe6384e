#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Canvas;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

class RewardItemContainer;

/// Shows what the current stage gives, on a panel of the screen or of the world. When the stage is won the reward
/// flies to the middle of the screen, and the next one comes.
class MiniGameRewardPresenter : public Engine::Component {
 public:
  /// At a level's start; out of sight when all is won.
  void StartLevel(bool isCurrentEventCompleted);
  /// Only the first of the rewards is seen; stages count from 1.
  void SetCurrentRewardImmediate(const std::vector<Game::RewardData>& rewards, int stageNumber);
  /// Both are over with what they show: `co_await presenter->AwardCurrentReward()`.
  Engine::Tween AwardCurrentReward();
  Engine::Tween ShowNextReward(const std::vector<Game::RewardData>& rewards, int stageNumber);
  /// Leaves everything as the next start wants it.
  void Halt();

 protected:
  void OnCreate() override;
  void OnDisable() override { Halt(); }

 private:
  void ReturnReward();
  void PutParticleBack();
  Engine::Tween FlyToMiddle(Engine::Object& reward) const;

  Engine::Ref<Engine::Text> stageNumberText;
  Engine::Ref<Engine::ParticleEmitter> rewardParticle;
  /// The panel, and what holds the reward on it and above it.
  Engine::Ref<Engine::Object> backgroundRoot, staticRewardContainerRoot, rewardContainerRoot;
  /// How far the panel sinks.
  float moveDownAmount = 375;
  /// On the panel, and in the middle of the screen.
  float rewardContainerScale = 1.5f, rewardContainerFinalScale = 6;
  Engine::Color rewardAmountTextColor;

  Engine::Vec2 backgroundPlace;
  Engine::Ref<RewardItemContainer> reward;
  Engine::Tween running;
  BOOST_DESCRIBE_CLASS(MiniGameRewardPresenter, (), (), (),
                       (stageNumberText, rewardParticle, backgroundRoot, staticRewardContainerRoot,
                        rewardContainerRoot, moveDownAmount, rewardContainerScale, rewardContainerFinalScale,
                        rewardAmountTextColor))
};

}  // namespace UI
