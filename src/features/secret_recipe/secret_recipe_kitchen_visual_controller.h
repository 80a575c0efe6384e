/*
 * Declares the controller that maps a stage to its kitchen, utensils and dish. Art is chosen by
 * two different indices, the stage for the pan and its parts and the kitchen for the surroundings
 * and cutlery, so a new list has to be filled by the right one.
 */
#pragma once

#include "engine/data/data_asset.h"
#include "engine/graphics/sprite.h"
#include "features/secret_recipe/secret_recipe_event_data.h"

namespace Engine {
class ParticleEmitter;
class SpriteRenderer;
}  // namespace Engine

namespace Game {

class SecretRecipePanMapController;

/// The kitchen above the bench: two stages are cooked in each of three.
class SecretRecipeKitchenVisualController : public Engine::Component {
 public:
  // Whole-number division pairs the stages: 0 and 1 give kitchen 0, 2 and 3 give 1, 4 and 5 give
  // 2.
  static int KitchenOf(int stage) { return stage / 2; }
  SecretRecipePanMapController& Pan() const { return *secretRecipePanMapController; }

  /// The pan stands on the stove.
  void SetScene(int stage);
  /// The dish stands on the table, steaming.
  void ShowUpMeal(int stage, int lunch);

  // Takes the stage, not the kitchen, and works out the kitchen for the flame colours itself.
  void PlayFire(int stage);
  void StopFire();
  void PlaySmoke();
  void PlayThickSmoke();
  // Stops effects, rays and pan. SetScene begins with it, so callers needn't halt before a new
  // scene.
  void Halt();

 private:
  using Sprites = std::vector<Engine::SpriteRef>;
  void UseKitchen(int kitchen, bool isCooking);

  const SecretRecipeVisualSettings* visualSettings = nullptr;
  Engine::Ref<SecretRecipePanMapController> secretRecipePanMapController;
  // By stage
  Sprites panSprites, lidSprites, panHandleSprites;
  // Where a sprite list is shorter than the number of stages, its last entry serves the rest.
  Engine::Ref<Engine::SpriteRenderer> panRenderer, lidRenderer, panHandleRenderer;
  // By kitchen
  std::vector<Engine::Ref<Engine::Object>> kitchenStages, stageProps, stoves;
  Sprites forkSprites, knifeSprites;
  Engine::Ref<Engine::SpriteRenderer> forkRenderer, knifeRenderer;
  /// By the dish's number.
  Engine::OrderedMap<int, Engine::SpriteRef> dishDictionary;
  Engine::Ref<Engine::SpriteRenderer> dishRenderer;
  Engine::Ref<Engine::Object> plateParent, mealRays;
  Engine::Ref<Engine::ParticleEmitter> flame, smoke, thickSmoke, dishSmoke;
  BOOST_DESCRIBE_CLASS(SecretRecipeKitchenVisualController, (), (), (),
                       (visualSettings, secretRecipePanMapController, panSprites, lidSprites, panHandleSprites,
                        panRenderer, lidRenderer, panHandleRenderer, kitchenStages, stageProps, stoves, forkSprites,
                        knifeSprites, forkRenderer, knifeRenderer, dishDictionary, dishRenderer, plateParent,
                        mealRays, flame, smoke, thickSmoke, dishSmoke))
};

}  // namespace Game
