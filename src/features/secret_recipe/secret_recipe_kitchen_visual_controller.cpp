/*
 * Dresses the kitchen for a stage and runs its fire, smoke and steam. It switches between two
 * scenes, cooking with stove and pan or serving with the plate, and one helper toggles both so
 * that they don't show together. The level calls SetScene first, the effects while cooking, and
 * ShowUpMeal at the end.
 */
#include "features/secret_recipe/secret_recipe_kitchen_visual_controller.h"

#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/secret_recipe/secret_recipe_pan_map_controller.h"

namespace Game {

COMPONENT(SecretRecipeKitchenVisualController)

namespace {

/// The last one where there are fewer.
template <class T>
const T& At(const std::vector<T>& all, int index) {
  // With four sprites, index 5 gives the one at 3. An empty list makes at() throw.
  return all.at(std::min(static_cast<std::size_t>(index), all.size() - 1));
}

}  // namespace

// A kitchen number beyond a list hides everything in that list.
void SecretRecipeKitchenVisualController::UseKitchen(int kitchen, bool isCooking) {
  const auto showOnly = [&](const std::vector<Engine::Ref<Engine::Object>>& all, bool isShown) {
    for (std::size_t i = 0; i < all.size(); ++i)
      all[i]->SetActive(isShown && i == static_cast<std::size_t>(kitchen));
  };
  showOnly(kitchenStages, true);
  showOnly(stageProps, isCooking);
  showOnly(stoves, isCooking);
  secretRecipePanMapController->Self().SetActive(isCooking);
  plateParent->SetActive(!isCooking);
}

void SecretRecipeKitchenVisualController::SetScene(int stage) {
  // Clears steam, rays and pan movement left from the previous meal before the new scene appears.
  Halt();
  UseKitchen(KitchenOf(stage), true);
  panRenderer->sprite = At(panSprites, stage);
  lidRenderer->sprite = At(lidSprites, stage);
  panHandleRenderer->sprite = At(panHandleSprites, stage);
}

void SecretRecipeKitchenVisualController::ShowUpMeal(int stage, int lunch) {
  const int kitchen = KitchenOf(stage);
  StopFire();
  Pan().Halt();
  UseKitchen(kitchen, false);
  forkRenderer->sprite = At(forkSprites, kitchen);
  knifeRenderer->sprite = At(knifeSprites, kitchen);
  // A dish number without an entry leaves the previous sprite in place.
  if (const auto* dish = dishDictionary.Find(lunch)) dishRenderer->sprite = *dish;
  dishSmoke->Play();
  // Turns without end, once in 40 seconds, until Halt kills it.
  Engine::RotateTo(*mealRays, 360, 40).From(0).SetLoops(-1);
}

// Fire and smoke

void SecretRecipeKitchenVisualController::PlayFire(int stage) {
  // Without colours for this kitchen the flame keeps those it had.
  if (const auto* colours = visualSettings->flameGradientColors.Find(KitchenOf(stage)))
    flame->Settings().colors = *colours;
  flame->Play();
}

void SecretRecipeKitchenVisualController::StopFire() { flame->Stop(); }
void SecretRecipeKitchenVisualController::PlaySmoke() { smoke->Play(); }
void SecretRecipeKitchenVisualController::PlayThickSmoke() { thickSmoke->Play(); }

void SecretRecipeKitchenVisualController::Halt() {
  for (const auto& effect : {flame, smoke, thickSmoke, dishSmoke}) effect->Stop(true);
  Engine::KillTweens(*mealRays);
  Pan().Halt();
}

}  // namespace Game
