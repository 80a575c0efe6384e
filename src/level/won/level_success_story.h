#pragma once

#include <vector>

#include "app/audio_data.h"
#include "engine/motion/tween.h"
#include "level/won/level_success_popup.h"

namespace Engine {
class CanvasGroup;
class ClipPlayer;
class Image;
class ParticleEmitter;
class Text;
struct ClipEvent;
}  // namespace Engine

namespace UI {

class UnlockProgressBar;

/// The popup after a won level of the story or the league, or a day's challenge, which has it as a screen of its
/// own.
class LevelSuccessStory : public ALevelSuccessPopup<LevelSuccessStoryProperties> {
 protected:
  void OnCreate() override;
  void ShowWin() override;
  void On_UIClose() override;

  int RewardedMultiplier() const override { return Properties().rewardedGoldMultiplier; }
  Game::DiffInfo RewardedDiffInfo() const override;
  bool IsForcedToRedirectHome() const override;
  /// The last evening belongs to the guests, and a feast needs the room.
  bool HasOffers() const override;
  void Leave(bool fromRewarded) override;

 private:
  void ShowAmounts();
  void CountCoins();
  void OnCelebration(const Engine::ClipEvent& event);
  void FadeInContinueButton();
  /// Some of those who were just seated.
  void ShowGuests();
  void ShowUnlockBar();
  void HandleJustUnlockedFinished();

  Engine::Ref<Engine::Text> title, continueCoinRewardText, rewardedCoinRewardText, multiplierText;
  /// What a level of the league earns beside the coins, and what an advertisement makes of that.
  Engine::Ref<Engine::Text> crownRewardText, rewardedCrownRewardText;
  Engine::Ref<Engine::Object> crownRewardTextContainer, rewardedCrownRewardTextContainer;
  Engine::Ref<Engine::CanvasGroup> continueLevelButtonCanvasGroup;
  std::vector<Engine::Ref<Engine::Image>> guests;
  /// Plays "come" and goes on with "cheer".
  Engine::Ref<Engine::ClipPlayer> celebration;
  std::vector<Engine::Ref<Engine::ParticleEmitter>> stars;
  Engine::Ref<Engine::ParticleEmitter> coins;
  Game::AudioData starSound;

  Engine::Ref<UnlockProgressBar> unlockBar;

  /// In coins, as they were when the popup opened.
  int gold = 0;
  /// The bar celebrates something that is unlocked now.
  bool isFeast = false;
  Engine::Tween continueFade, counting;
  BOOST_DESCRIBE_CLASS(LevelSuccessStory, (LevelSuccessScreen), (), (),
                       (title, continueCoinRewardText, rewardedCoinRewardText, multiplierText, crownRewardText,
                        crownRewardTextContainer, rewardedCrownRewardText, rewardedCrownRewardTextContainer,
                        continueLevelButtonCanvasGroup, guests, celebration, stars, coins, starSound, unlockBar))
};

}  // namespace UI
