/*
 * Draws a reward as a portrait or a frame, and runs the button that puts it on the player's
 * profile. SetReward chooses the drawing by reward type, and both ways end in Show, which decides
 * between the plain look and the silhouette. The button compares its reward with the saved
 * profile, and looks again whenever a profile is saved.
 */
#include "features/collection/collection_reward_item.h"

#include "app/app_manager.h"
#include "app/avatar_manager.h"
#include "app/item_types.h"
#include "app/profile_creation_manager.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "ui/frame/screen.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CollectionRewardItem)
COMPONENT(CollectionProfileButton)

using Game::AvatarManager;
using Game::NonConsumableItemType;
using Profile = Game::ProfileSaveData;

namespace {

/// Of what the player doesn't have yet.
constexpr Engine::Color Shadow{0.29f, 0.15f, 0.25f, 0.38f};

// The colour counts for unlocked images alone; locked ones get Shadow. Without a sprite the image
// is switched off, so no empty rectangle is drawn.
void Show(Engine::Image& image, Engine::SpriteRef sprite, bool unlocked, Engine::Color color = {}) {
  image.SetSprite(sprite);
  image.SetEnabled(sprite != nullptr);
  image.look.tone = unlocked ? Engine::Look::Tone::Plain : Engine::Look::Tone::Silhouette;
  image.color = unlocked ? color : Shadow;
}

}  // namespace

void CollectionRewardItem::SetReward(const Game::CollectionElementRewardConfig& reward, bool unlocked,
                                     bool isLevelItem, Engine::Color background) {
  back->color = background;
  if (reward.rewardType == NonConsumableItemType::Avatar)
    ShowAvatar(reward.RewardNumber(), unlocked, isLevelItem);
  else
    ShowFrame(reward.RewardNumber(), unlocked);
}

void CollectionRewardItem::ShowAvatar(int id, bool unlocked, bool isLevelItem) {
  const bool isSurprise = !unlocked && isLevelItem;
  // The item may have shown a frame before, so what belongs to a frame is switched off here, as
  // ShowFrame does with the level picture.
  rewardBGImage->SetEnabled(false);
  lockedLevelAvatarImage->Self().SetActive(isSurprise);
  Show(*rewardImage, AvatarManager::GetAvatarConfig(id).avatarSprite, unlocked);
  // Has to follow Show, which enables the image again for any sprite that exists.
  if (isSurprise) rewardImage->SetEnabled(false);
}

void CollectionRewardItem::ShowFrame(int id, bool unlocked) {
  const Game::FrameConfig& frame = AvatarManager::GetFrameConfig(id);
  lockedLevelAvatarImage->Self().SetActive(false);
  Show(*rewardBGImage, frame.frameBgSprite, unlocked, frame.backgroundColor);
  // A frame is best judged with somebody in it.
  const bool hasOwnPicture = frame.frameSprite != nullptr;
  Show(*rewardImage,
       hasOwnPicture ? frame.frameSprite : AvatarManager::GetAvatarConfig(Profile::playerSpriteId).avatarSprite,
       unlocked);
  // While the frame is locked, the player's own portrait isn't drawn as a shadow in it; the
  // silhouette of the frame's background stands alone.
  if (!unlocked && !hasOwnPicture) rewardImage->SetEnabled(false);
}

// For the own profile

void CollectionProfileButton::OnCreate() {
  Listen(button->Clicked, &CollectionProfileButton::Wear);
  Listen<Common::ProfileSaved>(&CollectionProfileButton::ShowState);
}

void CollectionProfileButton::SetReward(const Game::CollectionElementRewardConfig& to) {
  // Kept as a copy, because ShowState needs it again after each saved profile.
  reward = to;
  ShowState();
}

// The type decides which number is compared: portrait 5 and frame 5 are different things, and
// wearing one says nothing about the other.
bool CollectionProfileButton::IsWorn() const {
  return reward.RewardNumber() ==
         (reward.rewardType == NonConsumableItemType::Avatar ? Profile::playerSpriteId : Profile::playerFrameId);
}

void CollectionProfileButton::ShowState() {
  button->SetInteractable(!IsWorn());
  button->SetTerm(IsWorn() ? "Album/Worn" : "Album/Wear");
}

// Doesn't refresh the button itself; that happens in ShowState when ProfileSaved arrives.
void CollectionProfileButton::Wear() {
  auto* profiles = Game::AppManager::GetManager<Game::ProfileCreationManager>();
  if (!profiles || IsWorn()) return;
  Engine::Dispatch<Common::ClickAnalyticsSignal>(Self().GetInParents<Screen>()->GetScreenId(),
                                                 "set_as_profile_button");
  const int id = reward.RewardNumber();
  if (reward.rewardType == NonConsumableItemType::Avatar) {
    // SaveProfile takes the whole profile, so the frame and the name are passed on as they are,
    // and only the portrait changes. The other branch does the same for a frame.
    profiles->SaveProfile(id, Profile::playerFrameId, Profile::playerName);
    Engine::Dispatch<Common::ProfileAvatarSavedFromOutside>();
  } else {
    profiles->SaveProfile(Profile::playerSpriteId, id, Profile::playerName);
    Engine::Dispatch<Common::ProfileFrameSavedFromOutside>();
  }
}

}  // namespace UI
