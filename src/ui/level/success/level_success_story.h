#pragma once

#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "ui/level/success/level_success_popup.h"

namespace Engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// The popup after a won level of the story or the league.
class LevelSuccessStory : public ALevelSuccessPopup<LevelSuccessStoryProperties> {
 protected:
  void On_UIOpen() override;
  void On_UIClose() override;

  int RewardedMultiplier() const override { return Properties().rewardedGoldMultiplier; }
  Game::DiffInfo RewardedDiffInfo() const override;
  bool IsForcedToRedirectHome() const override;

 private:
  void ShowAmounts();
  void FadeInContinueButton();
  /// Some of those who were just seated.
  void ShowGuests();

  Engine::Ref<Engine::Text> rewardText, continueCoinRewardText, rewardedCoinRewardText, multiplierText;
  Engine::Ref<Engine::CanvasGroup> continueLevelButtonCanvasGroup;
  std::vector<Engine::Ref<Engine::Image>> guests;

  Engine::Tween continueFade;
  BOOST_DESCRIBE_CLASS(LevelSuccessStory, (LevelSuccessScreen), (), (),
                       (rewardText, continueCoinRewardText, rewardedCoinRewardText, multiplierText,
                        continueLevelButtonCanvasGroup, guests))
};

/// The same after a day's challenge.
class LevelSuccessDailyChallenge : public LevelSuccessStory {
  BOOST_DESCRIBE_CLASS(LevelSuccessDailyChallenge, (LevelSuccessStory), (), (), ())
};

}  // namespace UI
