/*
 * Fills three images, the portrait, the frame and the background behind it, from ids or from
 * configs already looked up. An id goes through `AvatarManager` to a config, and each sprite ends
 * in `Show`, which hides an image that has nothing to draw. The player's own picture reads the
 * saved ids when it is created and again after each `ProfileSaved`.
 */
#include "ui/profile/profile_frame.h"

#include "app/avatar_manager.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(ProfileFrame)
COMPONENT(PlayerProfileFrame)

using Game::AvatarManager;
using Game::ProfileSaveData;

void ProfileFrame::Show(Engine::Image* image, Engine::SpriteRef sprite) {
  if (!image) return;
  image->SetSprite(sprite);
  image->SetEnabled(sprite != nullptr);
}

void ProfileFrame::UpdateAvatar(int id) { UpdateAvatarWithConfig(AvatarManager::GetAvatarConfig(id)); }
void ProfileFrame::UpdateAvatarWithConfig(const Game::AvatarConfig& config) {
  Show(avatarImage.Get(), config.avatarSprite);
}

void ProfileFrame::UpdateFrame(int id) { UpdateFrameWithConfig(AvatarManager::GetFrameConfig(id)); }
void ProfileFrame::UpdateFrameWithConfig(const Game::FrameConfig& config) { ShowFrame(config, false); }

void ProfileFrame::ShowFrame(const Game::FrameConfig& config, bool small) {
  // A frame without a small sprite falls back on its full one, even where small ones are wanted.
  Show(frameImage.Get(), small && config.frameSmallSprite ? config.frameSmallSprite : config.frameSprite);
  Show(frameBgImage.Get(), config.frameBgSprite);
  if (frameBgImage) frameBgImage->color = config.backgroundColor;
}

void ProfileFrame::PlayParticle(bool isSuccess) {
  // Drawn for anger too, so each call takes one number from the shared generator.
  const auto& joy = Engine::Random::Shared().Range(0, 2) == 1 ? lovelyParticle : happyParticle;
  if (const auto& chosen = isSuccess ? joy : angryParticle) chosen->Play();
}

void ProfileFrame::ChangeSortingOrder(bool ownOrder, int order) {
  if (!canvas) return;
  canvas->ownOrder = ownOrder;
  // Without an order of its own the canvas keeps the old number, ready for when it is lifted
  // again.
  if (ownOrder) canvas->order = order;
}

void PlayerProfileFrame::OnCreate() {
  ProfileFrame::OnCreate();
  Listen<ProfileSaved>(&PlayerProfileFrame::UpdateProfile);
  UpdateProfile();
}

void PlayerProfileFrame::UpdateProfile() {
  UpdateAvatar(ProfileSaveData::playerSpriteId);
  // Goes past `UpdateFrame`, which asks for the full sprite, so that `useSmallSprites` counts.
  ShowFrame(AvatarManager::GetFrameConfig(ProfileSaveData::playerFrameId), useSmallSprites);
}

}  // namespace UI
