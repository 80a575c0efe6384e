#pragma once

#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace Game {
class DailyChainRewardManager;
}

namespace UI {

class CustomButton;
class SkipItWidget;
class TimerWidget;

/// What all rewards of a day look like: a picture and an amount.
class DailyChainRewardItem : public Engine::Component {
 protected:
  void ShowReward(const std::vector<Game::RewardData>& rewards);
  /// What is collected now flies from here.
  void LetRewardsFlyFromHere() const;

 private:
  Engine::Ref<Engine::Image> rewardIconImage;
  Engine::Ref<Engine::Text> amount;
  BOOST_DESCRIBE_CLASS(DailyChainRewardItem, (), (), (), (rewardIconImage, amount))
};

/// The free gift, or the time until there is one.
class DailyChainRewardFreeItem : public DailyChainRewardItem {
 public:
  void Show(Game::DailyChainRewardManager& manager);

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> button;
  Engine::Ref<TimerWidget> timer;
  Engine::Ref<Game::DailyChainRewardManager> manager;
  BOOST_DESCRIBE_CLASS(DailyChainRewardFreeItem, (DailyChainRewardItem), (), (), (button, timer))
};

/// One link of the chain.
class DailyChainRewardUIItem : public DailyChainRewardItem {
 public:
  void Show(const Game::DailyChainRewardManager& manager, int link);

 protected:
  void OnCreate() override;

 private:
  void OnClaimResult(bool success);
  void OnLockedClicked();
  void OnRewardClicked();

  Engine::Ref<SkipItWidget> claimSkipIt;
  Engine::Ref<CustomButton> lockedClaimButton, rewardButton;
  Engine::Ref<Engine::Object> lockImageTransform, completedIcon;

  std::vector<Game::RewardData> rewards;
  int index = 0;
  Engine::Tween lockAnimation;
  BOOST_DESCRIBE_CLASS(DailyChainRewardUIItem, (DailyChainRewardItem), (), (),
                       (claimSkipIt, lockedClaimButton, rewardButton, lockImageTransform, completedIcon))
};

}  // namespace UI
