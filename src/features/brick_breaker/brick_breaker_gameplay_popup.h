#pragma once

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_gameplay_popup.h"

namespace Engine {
class Image;
}

namespace UI {

class BrickBreakerRewardUIButton;
class MiniGameFarewell;

/// Shows how to aim, on a darkened beach.
class BrickBreakerAimTutorialWidget : public Engine::Component {
 public:
  void Show();
  void Hide();

 private:
  Engine::Ref<Engine::Image> fadeBGImage;
  Engine::Tween bgFadeTween;
  BOOST_DESCRIBE_CLASS(BrickBreakerAimTutorialWidget, (), (), (), (fadeBGImage))
};

/// The screen over the beach: tickets, balls, the stage, and the next chest.
class BrickBreakerGameplayPopup : public MiniGameGameplayPopup {
 public:
  Engine::Object& BallCounter() const { return *ballImageTransform; }
  Engine::Object& TicketCounter() const { return *ticketCounter; }
  Engine::Object& ChestButton() const;
  /// Who has just begun learns first what it is all about: what wasn't explained yet isn't there.
  void FollowTutorial();

 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnLevelHalt() override;

 private:
  void ShowStage();
  void ShowThrowAmount(int balls);

  Engine::Ref<Engine::Object> ballImageTransform, ticketCounter, tutorialTapWidget, chestPlace;
  Engine::Ref<Engine::Text> throwCountText, waveInfoText;
  Engine::Ref<Engine::ParticleEmitter> ballCollectedParticle, eventCompletedParticles;
  Engine::Ref<BrickBreakerRewardUIButton> nextChest;
  Engine::Ref<BrickBreakerAimTutorialWidget> aimTutorial;
  Engine::Ref<MiniGameFarewell> farewell;
  BOOST_DESCRIBE_CLASS(BrickBreakerGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (ballImageTransform, ticketCounter, tutorialTapWidget, chestPlace, throwCountText,
                        waveInfoText, ballCollectedParticle, eventCompletedParticles, nextChest, aimTutorial,
                        farewell))
};

}  // namespace UI
