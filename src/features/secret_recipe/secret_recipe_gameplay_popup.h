#pragma once

#include <vector>

#include "features/mini_games/mini_game_gameplay_popup.h"

namespace Engine {
class Image;
class ParticleEmitter;
}  // namespace Engine

namespace UI {

/// A chest on the shelf: closed with the number of its recipe, to be opened, or open.
class SecretRecipeChest : public Engine::Component {
 public:
  void UpdateView(int toStage);
  void Burst();

 protected:
  void OnCreate() override;

 private:
  void ShowContents();
  void Claim();

  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Object> chestNameParent, checkIcon;
  Engine::Ref<Engine::Text> numberText;
  Engine::Ref<CustomButton> chestButton, claimButton;
  Engine::Ref<Engine::ParticleEmitter> burst;

  int stage = 0;
  BOOST_DESCRIBE_CLASS(SecretRecipeChest, (), (), (),
                       (icon, chestNameParent, checkIcon, numberText, chestButton, claimButton, burst))
};

/// The screen over the kitchen. Its shelf with the chests stands on the upper edge, as large as the kitchen below
/// it.
class SecretRecipeGameplayPopup : public MiniGameGameplayPopup {
 public:
  /// What a stage gives flies out of its chest.
  void ShowPrizes(const Engine::Object& chest, int stage);

 protected:
  void OnCreate() override;
  void OnRectChanged() override;
  void On_UIOpen() override;
  void OnLevelHalt() override;

 private:
  /// Stars fly from the dish to its chest.
  Engine::Task<> FillChest(int stage);
  void MarkStage(int stage);
  void ShowCompleted(bool isFromLevelStart);
  void RaiseTickets(bool isRaised);

  Engine::Ref<Engine::Object> shelf, currentStageMarker, ticketCountContainer, completeTextGO, prizes;
  std::vector<Engine::Ref<SecretRecipeChest>> chests;
  Engine::Ref<Engine::ParticleEmitter> chestTrail, chestGlow;
  std::vector<Engine::Ref<Engine::ParticleEmitter>> eventCompletedParticles;
  BOOST_DESCRIBE_CLASS(SecretRecipeGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (shelf, currentStageMarker, ticketCountContainer, completeTextGO, prizes, chests, chestTrail,
                        chestGlow, eventCompletedParticles))
};

}  // namespace UI
