#pragma once

#include "engine/motion/tween.h"
#include "level/won/level_success_popup.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class FillBar;

/// After an episode: its coins, how far the series has come, and then the next episode or the way home.
class LevelSuccessSerie : public ALevelSuccessPopup<LevelSuccessSerieProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override { GoBackHomeAfterInter(); }

  int RewardedMultiplier() const override;
  Game::DiffInfo RewardedDiffInfo() const override;
  bool IsForcedToRedirectHome() const override { return false; }
  void Leave(bool fromRewarded) override;
  /// The coins are taken: what comes now.
  virtual void ShowButtonHub();
  static Engine::Tween Grow(Engine::Object& object);

  Engine::Ref<FillBar> fillBar;
  Engine::Ref<Engine::Object> buttonHub;
  Engine::Ref<CustomButton> nextLevelButton, homeButton;

 private:
  void OnNextLevelClicked();

  Engine::Ref<Engine::Text> serieTitle, continueCoinRewardText, rewardedCoinRewardText, multiplierText;
  Engine::Ref<Engine::Image> serieImage;
  Engine::Ref<Engine::Object> coinReward;
  BOOST_DESCRIBE_CLASS(LevelSuccessSerie, (LevelSuccessScreen), (fillBar, buttonHub, nextLevelButton, homeButton),
                       (),
                       (serieTitle, continueCoinRewardText, rewardedCoinRewardText, multiplierText, serieImage,
                        coinReward))
};

/// After the one that completes the series: the bar is full, and a present waits on the menu.
class LevelSuccessSerieEnd : public LevelSuccessSerie {
 protected:
  void On_UIOpen() override;
  void ShowButtonHub() override;

 private:
  Engine::Ref<Engine::Object> giftBoxParent;
  BOOST_DESCRIBE_CLASS(LevelSuccessSerieEnd, (LevelSuccessSerie), (), (), (giftBoxParent))
};

}  // namespace UI
