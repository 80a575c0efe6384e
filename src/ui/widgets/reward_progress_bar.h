#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Image;
class Sprite;
class Text;
using SpriteRef = const Sprite*;
}  // namespace Engine

namespace UI {

class GenericProgressBar;

/// What is collected, how much of it there is, and what waits at the end. Its template is `kit/reward_bar`.
class RewardProgressBar : public Engine::Component {
 public:
  /// From 0 to 1.
  void SetPercent(float percent);
  /// "3/10"
  void SetProgressText(int current, int max);
  void SetReward(Engine::SpriteRef rewardSprite);
  void SetReward(Engine::SpriteRef rewardSprite, int rewardAmount);
  void SetCollectedItemSprite(Engine::SpriteRef collectedItemSprite);

 private:
  Engine::Ref<Engine::Image> collectedItemImage, rewardImage;
  Engine::Ref<GenericProgressBar> fillBar;
  Engine::Ref<Engine::Text> progressText, rewardAmountText;
  BOOST_DESCRIBE_CLASS(RewardProgressBar, (), (), (),
                       (collectedItemImage, rewardImage, fillBar, progressText, rewardAmountText))
};

}  // namespace UI
