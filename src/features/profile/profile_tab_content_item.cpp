/*
 * Shows one avatar or frame that can be picked and reports taps on it. SetUp puts the sprites in
 * and then calls Initialize, which stores the id and order, listens to the button and shows the
 * status. Later changes go through Show, which switches the three markers and has the subclass dim
 * its own pictures.
 */
#include "features/profile/profile_tab_content_item.h"

#include "app/avatar_manager.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ProfileAvatarContentItem)
COMPONENT(ProfileFrameContentItem)

namespace {

void ShowSprite(Engine::Image& image, Engine::SpriteRef sprite) {
  image.SetSprite(sprite);
  // Without a sprite the image is switched off, so a frame with no background shows none.
  image.SetEnabled(sprite != nullptr);
}

/// What the player doesn't have shows only its form.
void Dim(Engine::Image& image, bool locked) {
  image.look.tone = locked ? Engine::Look::Tone::Grey : Engine::Look::Tone::Plain;
  image.color.a = locked ? 0.35f : 1;
}

}  // namespace

void AProfileTabContentItem::Initialize(int newId, int newOrder, Status newStatus) {
  id = newId;
  renderOrder = newOrder;
  Listen(button->Clicked, &AProfileTabContentItem::OnClick);
  Show(newStatus);
}

void AProfileTabContentItem::OnClick() {
  // A locked item reports its taps too. The status doesn't change here; that takes a call to
  // SetStatus.
  if (status != Status::Selected) ItemClicked(id);
}

void AProfileTabContentItem::SetStatus(Status to) {
  if (status != Status::Locked || to == Status::Unlocked) Show(to);
}

void AProfileTabContentItem::Show(Status to) {
  status = to;
  checker->SetActive(to == Status::Selected);
  lockedIcon->SetActive(to == Status::Locked);
  notifIcon->SetActive(to == Status::Unlocked);
  ShowPicture(to == Status::Locked);
}

void ProfileAvatarContentItem::SetUp(int id, const Game::AvatarConfig& config, Status status) {
  ShowSprite(*avatarImage, config.avatarSprite);
  Initialize(id, config.renderOrder, status);
}

void ProfileAvatarContentItem::ShowPicture(bool locked) { Dim(*avatarImage, locked); }

void ProfileFrameContentItem::SetUp(int id, const Game::FrameConfig& config, Status status) {
  ShowSprite(*frameImage, config.frameSprite);
  ShowSprite(*frameBg, config.frameBgSprite);
  // Set before Initialize, whose Dim then replaces only the alpha: the config's own alpha gives
  // way to 1 or 0.35.
  frameBg->color = config.backgroundColor;
  Initialize(id, config.renderOrder, status);
}

void ProfileFrameContentItem::ShowPicture(bool locked) {
  Dim(*frameImage, locked);
  Dim(*frameBg, locked);
}

}  // namespace UI
