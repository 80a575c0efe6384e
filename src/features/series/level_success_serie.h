#pragma once

#include "engine/motion/tween.h"
#include "level/won/level_success_popup.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class ChapterProgressItem;
class FillBar;
class MultiplierBoosterTimerWidget;

/// After an episode: its coins, how far the series has come, and then the next episode or the way home.
class LevelSuccessSerie : public ALevelSuccessPopup<LevelSuccessSerieProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void ShowWin() override;
  void OnCloseClicked() override { GoBackHomeAfterInter(); }

  int RewardedMultiplier() const override;
  Game::DiffInfo RewardedDiffInfo() const override;
  bool IsForcedToRedirectHome() const override { return false; }
  void Leave(bool fromRewarded) override;
  void OnRewardTaken(bool fromRewarded);
  /// The coins are taken: where to go now.
  virtual void ShowButtonHub();

  Engine::Ref<FillBar> fillBar;
  Engine::Ref<Engine::Object> buttonHub;
  Engine::Ref<CustomButton> nextLevelButton, homeButton;

 private:
  void OnNextLevelClicked();
  /// Over the picture, while it runs and counts for the next episode.
  void ShowMultiplier();

  Engine::Ref<Engine::Text> serieTitle, continueCoinRewardText, rewardedCoinRewardText, multiplierText;
  Engine::Ref<Engine::Image> serieImage;
  Engine::Ref<Engine::Object> coinReward;
  Engine::Ref<MultiplierBoosterTimerWidget> multiplierBoosterTimerWidget;
  BOOST_DESCRIBE_CLASS(LevelSuccessSerie, (LevelSuccessScreen), (fillBar, buttonHub, nextLevelButton, homeButton),
                       (),
                       (serieTitle, continueCoinRewardText, rewardedCoinRewardText, multiplierText, serieImage,
                        coinReward, multiplierBoosterTimerWidget))
};

/// After the one that completes the series: once the coins are taken, the bar fills up and the series' card unfolds
/// with the present that waits on the menu. No advertisement comes between these.
class LevelSuccessSerieEnd : public LevelSuccessSerie {
 protected:
  void ShowWin() override;
  void OnCloseClicked() override { GoHome(); }
  void Leave(bool fromRewarded) override { OnRewardTaken(fromRewarded); }
  void ShowButtonHub() override;

 private:
  Engine::Ref<ChapterProgressItem> chapterProgressItem;
  BOOST_DESCRIBE_CLASS(LevelSuccessSerieEnd, (LevelSuccessSerie), (), (), (chapterProgressItem))
};

}  // namespace UI
