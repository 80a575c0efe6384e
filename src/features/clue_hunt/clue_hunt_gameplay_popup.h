#pragma once

#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_gameplay_popup.h"

namespace Engine {
class ClipPlayer;
class Image;
class ParticleEmitter;
}  // namespace Engine
namespace Game {
class ClueHuntEventManager;
class ClueHuntLevel;
}  // namespace Game

namespace UI {

class ClueHuntAvatarAreaController;
class ClueHuntClueAreaController;
class ClueHuntProgressBarMarksController;
class ClueHuntTutorialController;
class MiniGameRewardPresenter;

/// The parlour: everybody who may have sat there, the questions below, the prizes above. It shows what the level
/// says. What it celebrates is saved already, so a tap passes over any part of it, and leaving is always possible.
class ClueHuntGameplayPopup : public MiniGameGameplayPopup {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnLevelHalt() override;
  void OnRectChanged() override;

 private:
  void OnLevelPrepared(bool isNextLevel);
  void OnEventDataUpdated();
  void OnNotEnoughTickets(int clue);

  Engine::Task<> ConcludeStage();
  /// The prize flies into the light.
  std::vector<Engine::Tween> AwardReward();
  Engine::Task<> BeginNextStage();
  Engine::Task<> Celebrate();
  /// Until all have ended, or a tap passes over them.
  Engine::Task<> Play(std::vector<Engine::Tween> animations);
  Engine::Task<> Play(Engine::Tween animation);
  void Conclude(Engine::Task<> how);

  void FitScreen();
  void ShowProgress(bool withAnimation);
  void HideCelebration();
  void SetInteractables(bool to);
  Game::ClueHuntLevel* Level() const;
  Game::ClueHuntEventManager& Manager() const;

  Engine::Ref<ClueHuntAvatarAreaController> avatarAreaController;
  Engine::Ref<ClueHuntClueAreaController> clueAreaController;
  Engine::Ref<ClueHuntTutorialController> tutorialController;
  Engine::Ref<Engine::Image> progressBarFill, chestImage;
  Engine::Ref<ClueHuntProgressBarMarksController> progressBarMarks;
  Engine::Ref<MiniGameRewardPresenter> rewardPresenter;
  /// Behind a prize that is given.
  Engine::Ref<Engine::Image> prizeLight;
  /// Over everything while something is only looked at.
  Engine::Ref<CustomButton> passOverButton;

  // After the last stage
  Engine::Ref<CustomButton> tapToContinueButton;
  Engine::Ref<Engine::Object> congratsText, tapToContinueText;
  Engine::Ref<Engine::Image> darkenBg;
  Engine::Ref<Engine::ClipPlayer> celebration;
  Engine::Ref<Engine::ParticleEmitter> eventCompletedParticles;

  float darkenAlpha = 0;
  Engine::Tween filling;
  std::vector<Engine::Tween> playing;
  Engine::Routine concluding;
  BOOST_DESCRIBE_CLASS(ClueHuntGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (avatarAreaController, clueAreaController, tutorialController, progressBarFill, chestImage,
                        progressBarMarks, rewardPresenter, prizeLight, passOverButton, tapToContinueButton,
                        congratsText, tapToContinueText, darkenBg, celebration, eventCompletedParticles))
};

}  // namespace UI
