#pragma once

#include "app/chest_type.h"
#include "app/game_types.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

class DashedProgressBar;

/// The next chest, and how many stages lead there.
class BrickBreakerRewardUIButton : public Engine::Component {
 public:
  void InitializeButton();
  /// A stage nearer.
  void UpdateProgressWithAnimation();
  /// The chest was opened: the next one comes.
  void UpdateButtonWithAnimation();
  void Halt();

 private:
  void FindStageInfo();
  void UpdateButtonVisuals();

  Engine::Ref<DashedProgressBar> progressBar;
  Engine::Ref<Engine::Image> chestImage;

  /// Stages before the chest behind the last one, and from there to the next.
  int previousCompletedStage = 0, currentStageToComplete = 0;
  Game::ChestType currentChestType = Game::ChestType::Bronze;
  Engine::Tween buttonAnimationSequence;
  BOOST_DESCRIBE_CLASS(BrickBreakerRewardUIButton, (), (), (), (progressBar, chestImage))
};

}  // namespace UI
