#include "economy/rewards/chest_animator.h"

#include "app/haptic_helper.h"
#include "app/item_sprites.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(ChestAnimator)

using Engine::Ease;

void ChestAnimator::PlayChestEntranceAnimation(Game::ChestType type) {
  constexpr float Coming = 0.6f, Landing = 0.12f;
  movement.Kill();
  chestType = type;
  Engine::Object& chest = picture->Self();
  picture->SetSprite(Game::ChestSprite(type));
  for (const auto& effect : {behindGlow, frontExplosion}) effect->Stop(true);
  chest.SetRotation(0);
  chest.SetLocalScale({1, 1, 1});
  Engine::Sequence steps;
  steps.Append(Engine::JumpTo(chest, {0, 0, 0}, 120, Coming, 2).From({entranceWay, 0, 0}).SetEase(Ease::OutSine));
  steps.Append(Engine::ScaleTo(chest, {1.08f, 0.9f, 1}, Landing).SetEase(Ease::OutSine));
  steps.Append(Engine::ScaleTo(chest, 1, Landing).SetEase(Ease::OutSine));
  steps.SetOwner(*this).OnComplete([this] {
    PlayChestIdleAnimation();
    OnEntranceEnd();
  });
  movement = steps;
}

void ChestAnimator::PlayChestIdleAnimation() {
  constexpr float Lean = 3, Beat = 0.09f, Rest = 1.1f;
  Engine::Object& chest = picture->Self();
  Engine::Sequence steps;
  steps.Wait(Rest);
  for (const float angle : {Lean, -Lean, Lean, 0.f}) steps.Append(Engine::RotateTo(chest, angle, Beat));
  steps.SetLoops(-1);
  movement = steps;
}

void ChestAnimator::PlayChestOpenAnimation() {
  movement.Kill();
  Engine::Object& chest = picture->Self();
  chest.SetRotation(0);
  Engine::Sequence steps;
  steps.Append(Engine::ScaleTo(chest, {1.12f, 0.82f, 1}, 0.22f).SetEase(Ease::OutSine));
  steps.Call([this] { Burst(); });
  steps.Append(Engine::ScaleTo(chest, {0.94f, 1.12f, 1}, 0.12f).SetEase(Ease::OutSine));
  steps.Append(Engine::ScaleTo(chest, 1, 0.3f).SetEase(Ease::OutBack));
  steps.SetOwner(*this);
  movement = steps;
}

void ChestAnimator::Burst() {
  picture->SetSprite(Game::ChestSprite(chestType, true));
  for (const auto& effect : {behindGlow, frontExplosion}) effect->Play();
  OnOpening();
  Game::HapticHelper::Play(0.16f, 0.85f);
}

}  // namespace UI
