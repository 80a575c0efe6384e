#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <vector>

#include "economy/rewards/menu_rewards_controller_base.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine
namespace Game {
struct DiffInfo;
}

namespace UI {

class MultiplierBoosterTimerWidget;

/// The light around a button whose rewards are multiplied.
class MultiplierBoosterRewardButtonContainer : public Engine::Component {
 public:
  void ChangeActivationState(bool isActive);
  /// The light comes or goes slowly.
  void ChangeActivationStateWithAnim(bool isActive, Engine::Completion<> shown);

 protected:
  void OnDisable() override { imageTween.Kill(); }

 private:
  Engine::Ref<Engine::Object> contentContainer;
  Engine::Ref<Engine::Image> containerImage;
  Engine::Ref<Engine::ParticleEmitter> boosterActiveParticle;
  Engine::Tween imageTween;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterRewardButtonContainer, (), (), (),
                       (contentContainer, containerImage, boosterActiveParticle))
};

/// Shows on the menu that the multiplier runs: how long, and which buttons profit. When it was given the player
/// sees it come.
class MultiplierBoosterRewardController : public MenuRewardsControllerBase {
 public:
  bool IsBlockingUI() const override { return true; }
  std::optional<int> Priority(const RewardPriorities& priorities, Game::DiffReason from) const override;

 protected:
  void OnCreate() override;
  void Animate(const Game::MenuData& data) override;
  void InstantAnimate(const Game::MenuData& data) override;

 private:
  void File(const Game::DiffInfo& why);
  void OnActiveChanged(bool before, bool now);
  void UpdateContainers();

  Engine::Ref<MultiplierBoosterTimerWidget> multiplierBoosterTimeContainer;
  std::vector<Engine::Ref<MultiplierBoosterRewardButtonContainer>> rewardContainers;
  /// Held by what was filed, and gone with it, also when a level throws it away.
  std::weak_ptr<bool> filed;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterRewardController, (), (), (),
                       (multiplierBoosterTimeContainer, rewardContainers))
};

}  // namespace UI
