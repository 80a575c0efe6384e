/*
 * Shows a piggy's fill levels and clips, its burst, and the crown that takes its place. The
 * burst's effects come from Crack, which is reached through the clip's "Cracking" event or, if
 * that hasn't come yet, through FinishBurst; `isCracked` connects the two. Initialize makes the
 * piggy whole again and hides the crown, while ShowCrown does the opposite and is also where
 * CrownSpawnAnimation starts.
 */
#include "features/carnival_catch/carnival_catch_piggy_animation_controller.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "features/carnival_catch/carnival_catch_event_data.h"

namespace Game {

COMPONENT(CarnivalCatchPiggyAnimationController)

using Engine::Ease;
using Engine::Task;

// The crown's place and scale are recorded before anything moves it. Its animations end at these
// values, so one that was cut short doesn't shift the next.
void CarnivalCatchPiggyAnimationController::OnCreate() {
  crownPlace = crownSpriteRenderer->Self().LocalPosition();
  crownScale = crownSpriteRenderer->Self().LocalScale();
  Listen(piggy->Happened, [this](const Engine::ClipEvent& event) {
    if (event.name == "Cracking") Crack();
  });
}

void CarnivalCatchPiggyAnimationController::Crack() {
  isCracked = true;
  PlaySound(AudioEnum::CC_PiggyBreak);
  HapticHelper::Play(HapticType::HeavyImpact);
  blastParticles->Play();
}

void CarnivalCatchPiggyAnimationController::FinishBurst() {
  // When the clip is skipped before its event, sound and blast still come; after the event they
  // aren't repeated.
  if (!isCracked) Crack();
  piggy->ShowLast("piggyCrack");
}

void CarnivalCatchPiggyAnimationController::Initialize(const CarnivalCatchBotColorVisuals& visuals) {
  StopRoutines();
  isCracked = false;
  piggy->SetSkin(visuals.piggySkeletonSkinName);
  crownSpriteRenderer->sprite = visuals.crownSprite;
  crownSpriteRenderer->Self().SetActive(false);
  figure->SetActive(true);
}

void CarnivalCatchPiggyAnimationController::UpdateFillAmount(int level) {
  constexpr const char* Stills[] = {"piggyLowFill", "piggyLow", "piggyMedium", "piggyFull"};
  // Levels outside the range count as the nearest: 5 shows "piggyFull", -1 shows "piggyLowFill".
  piggy->ShowFirst(Stills[std::clamp(level, 0, 3)]);
}

Task<> CarnivalCatchPiggyAnimationController::PlayAnimation(int movement) {
  // In the order of `PiggyMovement`, from LowFill = 0 to Crack = 6. Unlike the fill level, the
  // index isn't clamped, so it must be in that range.
  constexpr const char* Clips[] = {"piggyLowFill",  "piggyLow",  "piggyMediumFill", "piggyMedium",
                                   "piggyFullFill", "piggyFull", "piggyCrack"};
  co_await Engine::Seconds(piggy->Play(Clips[movement]));
}

// The crown

void CarnivalCatchPiggyAnimationController::ShowCrown() {
  piggy->Clear();
  figure->SetActive(false);
  Engine::Object& crown = crownSpriteRenderer->Self();
  Engine::KillTweens(crown);
  crown.SetLocalPosition(crownPlace);
  crown.SetLocalScale(crownScale);
  crown.SetRotation(0);
  crown.SetActive(true);
}

Task<> CarnivalCatchPiggyAnimationController::CrownSpawnAnimation() {
  ShowCrown();
  crownParticle->Play();
  Engine::Object& crown = crownSpriteRenderer->Self();
  crown.SetLocalPosition({crownPlace.x, crownPlace.y + 0.6f, crownPlace.z});
  crown.SetLocalScale({0, 0, 1});
  Engine::JumpTo(crown, crownPlace, 0.6f, 0.5f).SetEase(Ease::OutCubic);
  // Grows 7 percent too large, then settles during the second turn. Only the scale's x is used, so
  // the crown is taken to be evenly scaled.
  Engine::ScaleTo(crown, crownScale.x * 1.07f, 0.5f).SetEase(Ease::OutBack);
  co_await Engine::RotateTo(crown, 25, 0.5f);
  Engine::ScaleTo(crown, crownScale.x, 0.18f);
  co_await Engine::RotateTo(crown, -18, 0.18f);
  co_await Engine::RotateTo(crown, 0, 0.12f);
}

void CarnivalCatchPiggyAnimationController::PlayCrownJumpAnimation() {
  // A tap during a jump does nothing, so jumps don't pile up.
  if (crownJumpSequence.IsRunning()) return;
  PlaySound(AudioEnum::CC_CrownJump);
  HapticHelper::Play(HapticType::LightImpact);
  Engine::Object& crown = crownSpriteRenderer->Self();
  Engine::Sequence jump;
  // Each tilt starts where the one before ends: 0.08 + 0.24 = 0.32, then 0.32 + 0.146 = 0.466. The
  // crown is upright again at 0.562.
  jump.Append(Engine::JumpTo(crown, crownPlace, 0.48f, 0.75f).SetEase(Ease::OutCubic))
      .Insert(0.08f, Engine::RotateTo(crown, 13, 0.24f))
      .Insert(0.32f, Engine::RotateTo(crown, -8, 0.146f))
      .Insert(0.466f, Engine::RotateTo(crown, 0, 0.096f));
  crownJumpSequence = jump;
}

}  // namespace Game
