#pragma once

#include "engine/data/data_asset.h"
#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_gameplay_controller.h"
#include "features/secret_recipe/secret_recipe_event_manager.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

class MiniGameScene;
class SecretRecipeKitchenShutterAnimation;
class SecretRecipeKitchenVisualController;
class SecretRecipeStageController;
class SecretRecipeTutorialController;

/// The kitchen and the bench. When a recipe is whole it is cooked and served, and the shutter goes down before the
/// next one. All of that is only shown: what is saved has moved on with the last tap, so the player can leave at
/// any moment, and a tap hurries it on.
class SecretRecipeLevel : public MiniGameLevel {
 public:
  void StartLevel() override;
  void HaltLevel() override;

  // For the explanation
  MiniGameScene& Scene() const;
  SecretRecipeEventManager& Manager() const;
  SecretRecipeStageController& Board() const { return *stageController; }
  SecretRecipeKitchenVisualController& Kitchen() const { return *kitchenVisualController; }

 protected:
  void OnCreate() override;

 private:
  void ShowKitchen();
  void ShowBoard();
  void ShowCompleted(bool isFromLevelStart);

  /// So long, or until the player taps.
  Engine::Task<> Rest(float seconds);
  Engine::Task<> ServeMeal(int stage);
  Engine::Task<> Cook(int stage);
  Engine::Task<> ReplaceBoard();
  void Darken(float alpha, float seconds);

  const SecretRecipeVisualSettings* visualSettings = nullptr;
  Engine::Ref<SecretRecipeStageController> stageController;
  Engine::Ref<SecretRecipeKitchenVisualController> kitchenVisualController;
  Engine::Ref<SecretRecipeKitchenShutterAnimation> shutterAnimation;
  Engine::Ref<SecretRecipeTutorialController> tutorialController;
  Engine::Ref<Engine::SpriteRenderer> gameAreaDarken;

  bool isServing = false, isHurried = false;
  Engine::Tween darkening;
  BOOST_DESCRIBE_CLASS(SecretRecipeLevel, (MiniGameLevel), (), (),
                       (visualSettings, stageController, kitchenVisualController, shutterAnimation,
                        tutorialController, gameAreaDarken))
};

class SecretRecipeGameplayController : public MiniGameGameplayController {
 protected:
  std::string Music() const override;
  /// There is nothing to spend them on once all is cooked.
  int TicketsLeft() const override;
  BOOST_DESCRIBE_CLASS(SecretRecipeGameplayController, (MiniGameGameplayController), (), (), ())
};

}  // namespace Game
