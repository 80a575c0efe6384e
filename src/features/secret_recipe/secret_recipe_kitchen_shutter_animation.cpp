/*
 * Plays the rolling shutter clip and turns its events into haptics, a sound and the Closed signal.
 * The owner fits the width first, then starts a roll; whoever listens to Closed can swap the scene
 * while it is covered. The visuals are hidden again when the clip completes or is halted.
 */
#include "features/secret_recipe/secret_recipe_kitchen_shutter_animation.h"

#include <utility>

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "features/secret_recipe/secret_recipe_kitchen_visual_controller.h"

namespace Game {

COMPONENT(SecretRecipeKitchenShutterAnimation)

void SecretRecipeKitchenShutterAnimation::OnCreate() {
  // An event name not listed here still gives a light impact.
  Listen(player->Happened, [this](const Engine::ClipEvent& event) {
    if (event.name == "SecretRecipeShutterClosed")
      Closed();
    else if (event.name == "Success")
      HapticHelper::Play(HapticType::Success);
    else
      HapticHelper::Play(event.name == "MediumImpact" ? HapticType::MediumImpact : HapticType::LightImpact);
  });
  Listen(player->Completed, [this] {
    shutterVisualBase->SetActive(false);
    PlaySound(AudioEnum::SRE_NewStage);
  });
}

void SecretRecipeKitchenShutterAnimation::Fit(float screenWidth) {
  // A screen 10.8 world units wide gives parts of 10.8 * 100 + 40 = 1120.
  constexpr float UnitsPerWorld = 100, Beyond = 40;
  for (const auto& part : shutterVisualBase->Children())
    if (part->Name().starts_with("Shutter")) part->SetSize({screenWidth * UnitsPerWorld + Beyond, part->Size().y});
}

void SecretRecipeKitchenShutterAnimation::PlayShutterAnimation(int nextStage) {
  soundId = PlaySound(AudioEnum::SRE_ShutterClose);
  shutterVisualBase->SetActive(true);
  openText->SetTerm("SecretRecipe/SignOpen");
  // Stage 3 reads as recipe 4 and uses skin Kitchen2, since 3 / 2 + 1 = 2.
  recipeText->SetTerm("SecretRecipe/SignRecipe", {{"INDEX", std::to_string(nextStage + 1)}});
  player->SetSkin("Kitchen" + std::to_string(SecretRecipeKitchenVisualController::KitchenOf(nextStage) + 1));
  player->Play("roll");
}

void SecretRecipeKitchenShutterAnimation::Hurry() {
  constexpr float Faster = 2;
  player->SetSpeed(Faster);
}

void SecretRecipeKitchenShutterAnimation::Halt() {
  player->Clear();
  shutterVisualBase->SetActive(false);
  // The id is reset as it is used, so a second halt doesn't stop the sound again.
  if (soundId >= 0) StopSound(std::exchange(soundId, -1));
}

}  // namespace Game
