/*
 * Shows which keys are earned and opens the glass over the chest once all of them are. Initialize
 * sets this state at once, and PlayAllKeysCompleteFx plays the way from the closed state to the
 * open one, so both have to end with the same glass, rays and hidden backgrounds. The key places
 * only draw themselves; whether a key is earned is decided by the caller.
 */
#include "features/carnival_catch/carnival_catch_reward_platform_controller.h"

#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/particles.h"
#include "features/carnival_catch/carnival_catch_signals.h"
#include "ui/widgets/custom_button.h"

namespace Game {

COMPONENT(CarnivalCatchKeyPlace)
COMPONENT(CarnivalCatchRewardPlatformController)

using Engine::Ease;
using Engine::Task;
using Engine::Vec3;

namespace {

/// Where the rays are once the chest is open.
constexpr float LoweredRays = -1.07f;

}  // namespace

// A key's place

void CarnivalCatchKeyPlace::Show(const CarnivalCatchBotColorVisuals& visuals, bool isEarned) {
  // A place can be shown again after a key was taken or had glowed, so effects from before are
  // ended first.
  for (const auto& particle : {impactParticle, idleParticle, glowParticle}) particle->Stop(true);
  trail->Stop();
  key->sprite = isEarned ? visuals.keySprite : emptyKeySprite;
  key->color = isEarned ? Engine::Color() : emptyKeyColor;
  background->sprite = visuals.keyBgSprite;
  background->Self().SetActive(true);
  if (isEarned) idleParticle->Play();
}

void CarnivalCatchKeyPlace::TakeKey(Engine::SpriteRef sprite) {
  key->sprite = sprite;
  // The empty slot's tint would otherwise color the key that has arrived.
  key->color = Engine::Color();
  impactParticle->Play();
  idleParticle->Play();
}

void CarnivalCatchKeyPlace::HideBackground() { background->Self().SetActive(false); }

void CarnivalCatchKeyPlace::Glow() {
  impactParticle->Play();
  glowParticle->Play();
}

// The chest

void CarnivalCatchRewardPlatformController::OnCreate() {
  raysPlace = glassBgRenderer->Self().LocalPosition();
  Listen(chestButton->Clicked, [] { Engine::Dispatch<CarnivalCatchGreatChestTapped>(); });
}

void CarnivalCatchRewardPlatformController::Initialize(
    const std::vector<const CarnivalCatchBotColorVisuals*>& colors, const std::vector<bool>& isCompleted) {
  StopRoutines();
  int earned = 0;
  for (std::size_t i = 0; i < places.size(); ++i) {
    // Both lists need an entry for each place, as the index isn't checked.
    places[i]->Show(*colors[i], isCompleted[i]);
    earned += isCompleted[i];
  }
  const bool isOpen = earned == static_cast<int>(places.size());
  ShowGlass(isOpen);
  // Show has just switched the backgrounds on, which is right for a closed chest, so nothing else
  // is left to do.
  if (!isOpen) return glassCompleteChestParticle->Stop(true);
  for (const auto& place : places) place->HideBackground();
  glassCompleteChestParticle->Play();
}

void CarnivalCatchRewardPlatformController::ShowGlass(bool isOpen) {
  // An opening that is still playing would overwrite the values set here.
  Engine::KillTweens(*glass);
  Engine::KillTweens(*glassBgRenderer);
  glass->height = isOpen ? 0 : 1;
  glassBgRenderer->color.a = isOpen ? 1 : 0;
  glassBgRenderer->Self().SetLocalPosition(isOpen ? Vec3(raysPlace.x, LoweredRays, raysPlace.z) : raysPlace);
}

Task<> CarnivalCatchRewardPlatformController::PlayAllKeysCompleteFx() {
  const Vec3 chest = glass->Self().Position();
  for (const auto& place : places) {
    place->Glow();
    const Vec3 key = place->Self().Position();
    // Bends each path outwards and up from halfway. A key at (-4, 0) and a chest at (0, 2) give x
    // = -2 - 2 = -4 and y = 1 + 3 = 4; a key right of the chest bends to the right.
    const Vec3 middle{(key.x + chest.x) / 2 + (key.x < chest.x ? -2.f : 2.f), (key.y + chest.y) / 2 + 3, key.z};
    place->Trail().Fly(key, chest, 1, middle);
  }
  co_await Engine::Seconds(1);
  for (const auto& place : places) place->HideBackground();
  glassCompleteParticle->Play();
  glassCompleteChestParticle->Play();
  PlaySound(AudioEnum::CC_GlassDissolve);
  Engine::FadeTo(*glassBgRenderer, 1, 1).SetEase(Ease::InQuad);
  Engine::LocalMoveTo(glassBgRenderer->Self(), {raysPlace.x, LoweredRays, raysPlace.z}, 0.8f)
      .SetEase(Ease::InOutSine);
  // Only the glass is awaited; the rays' fade is as long and their move shorter, so all three are
  // over when the task ends.
  co_await Engine::Animate(*glass, glass->height, 0, 1).SetEase(Ease::InOutSine);
}

}  // namespace Game
