/*
 * Plays a chest's entrance, idle loop and opening on one figure, with clips and details looked up
 * by chest type. The entrance stores the type's detail, which the opening's clip event reads
 * later, so it has to be played first. The figure's own signals drive the rest: a finished
 * entrance starts the idle loop, and a named moment within a clip sets off the effects.
 */
#include "economy/rewards/chest_animator.h"

#include "app/chest_type.h"
#include "app/haptic_helper.h"
#include "engine/canvas/image.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"

namespace UI {

RECORD(ChestAnimationDetail)
DATA_ASSET(ChestClips)
COMPONENT(ChestAnimator)

void ChestAnimator::OnCreate() {
  Listen(figure->Completed, &ChestAnimator::OnClipCompleted);
  Listen(figure->Happened, &ChestAnimator::OnClipEvent);
}

void ChestAnimator::PlayChestEntranceAnimation(Game::ChestType type) {
  detail = clips->chestTypeAnimDetailDict.Get(type);
  for (const auto& effect : {behindGlow, frontExplosion, insideParticle}) effect->Stop(true);
  figure->SetClips(clips->chestTypeClips.Get(type));
  figure->SetSkin(Engine::NameOf(type));
  Face(detail.isEnterFromLeft, detail.isMirroredOnX);
  figure->Play("Entrance");
}

void ChestAnimator::Face(bool fromLeft, bool mirrored) {
  // All clips come from the left. The figure is turned round as a whole, and its pictures back again.
  figure->Self().SetLocalScale({fromLeft ? 1.f : -1.f, 1, 1});
  // From the right and unmirrored, the scale is -1 and flipX is true, so the two cancel out.
  // Mirrored from the right, flipX is false and the turn stays visible.
  for (Engine::Image* picture : figure->Self().AllInChildren<Engine::Image>())
    picture->flipX = fromLeft == mirrored;
}

void ChestAnimator::OnClipCompleted(std::string clip) {
  if (clip != "Entrance") return;
  figure->Play("Idle", {.loop = true});
  OnEntranceEnd();
}

void ChestAnimator::PlayChestOpenAnimation() { figure->Play("Opening"); }

void ChestAnimator::OnClipEvent(const Engine::ClipEvent& event) {
  if (event.name != "ParticleActive") return;
  behindGlow->Play();
  frontExplosion->Play();
  if (detail.particle) {
    insideParticle->SetData(detail.particle);
    insideParticle->Play();
  }
  OnOpening(detail.rewardItemPlayGap);
  Game::HapticHelper::Play(0.16f, 0.85f);
}

}  // namespace UI
