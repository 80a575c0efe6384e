#include "features/profile/profile_create_popup.h"

#include <utility>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/profile_creation_manager.h"
#include "app/profile_save_data.h"
#include "app/screen_id.h"
#include "engine/canvas/text_field.h"
#include "engine/data/register.h"
#include "features/collection/collection_signals.h"
#include "features/profile/profile_tab_content_area.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/custom_toggle.h"

namespace UI {

COMPONENT(ProfileCreatePopup)

namespace {

const Opens<ShowProfilePopup> profile(ScreenId::ProfileCreatePopup);
const MenuTurn turn(ScreenId::ProfileCreatePopup, MenuProcessPriority::ProfileCreationPopup);

}  // namespace

using Game::ProfileCreationManager;
using Game::ProfileCreationSaveData;
using Game::ProfileSaveData;

void ProfileCreatePopup::OnCreate() {
  PopupBase::OnCreate();
  profiles = Game::AppManager::GetManager<ProfileCreationManager>();
  Listen(submitButton->Clicked, &ProfileCreatePopup::OnSubmitClicked);
  Listen(moreProfilesButton->Clicked, &ProfileCreatePopup::OnMoreProfilesButton);
  Listen(editNameButton->Clicked, [this] { nameInput->Focus(); });
  ListenToTabs();
}

void ProfileCreatePopup::ListenToTabs() {
  Listen(avatarProfileTabToggle->Changed, [this](bool) { SetTabSelected(true); });
  Listen(frameProfileTabToggle->Changed, [this](bool) { SetTabSelected(false); });

  avatarProfileTabContentArea->Initialize();
  Listen(avatarProfileTabContentArea->ItemSelected, &ProfileCreatePopup::OnAvatarItemSelected);
  Listen(avatarProfileTabContentArea->ItemUnlockNotified,
         [this](int id) { profiles->SetAvatarUnlockNotified(id); });
  Listen(profiles->OnAvatarUnlocked, [this](int id) { avatarProfileTabContentArea->UnlockOrCreateItem(id); });

  frameProfileTabContentArea->Initialize();
  Listen(frameProfileTabContentArea->ItemSelected, &ProfileCreatePopup::OnFrameItemSelected);
  Listen(frameProfileTabContentArea->ItemUnlockNotified, [this](int id) { profiles->SetFrameUnlockNotified(id); });
  Listen(profiles->OnFrameUnlocked, [this](int id) { frameProfileTabContentArea->UnlockOrCreateItem(id); });

  for (auto* changed : {&profiles->OnAvatarUnlocked, &profiles->OnFrameUnlocked, &profiles->OnAvatarUnlockNotified,
                        &profiles->OnFrameUnlockNotified})
    Listen(*changed, [this](int) { UpdateNewMarks(); });
}

void ProfileCreatePopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  if (!ProfileSaveData::IsPopupEverShown) Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  ProfileSaveData::IsPopupEverShown = ProfileCreationSaveData::IsEverOpened = true;
  SDK::SaveManager::MarkChanged<ProfileSaveData>();
  SDK::SaveManager::MarkChanged<ProfileCreationSaveData>();

  UpdateNewMarks();
  if (std::exchange(wantsMore, false)) return;
  nameInput->SetValue(ProfileSaveData::HasOwnName() ? ProfileSaveData::playerName : "");
  avatarProfileTabContentArea->SetPlayerItemAsSelected();
  frameProfileTabContentArea->SetPlayerItemAsSelected();
  SetTabSelected(true);
}

void ProfileCreatePopup::On_UIClose() { nameInput->Unfocus(); }

void ProfileCreatePopup::SetTabSelected(bool isAvatar) {
  isAvatarTab = isAvatar;
  avatarProfileTabToggle->SetOnSilently(isAvatar);
  frameProfileTabToggle->SetOnSilently(!isAvatar);
  if (isAvatar) {
    frameProfileTabContentArea->Hide();
    avatarProfileTabContentArea->Show();
  } else {
    avatarProfileTabContentArea->Hide();
    frameProfileTabContentArea->Show();
  }
}

void ProfileCreatePopup::UpdateNewMarks() {
  avatarTabNotifIcon->SetActive(ProfileCreationManager::AnyAvatarUnlockedButNotNotified());
  frameTabNotifIcon->SetActive(ProfileCreationManager::AnyFrameUnlockedButNotNotified());
}

void ProfileCreatePopup::OnAvatarItemSelected(int id) {
  avatarId = id;
  profileFrame->UpdateAvatar(id);
}

void ProfileCreatePopup::OnFrameItemSelected(int id) {
  frameId = id;
  profileFrame->UpdateFrame(id);
}

void ProfileCreatePopup::OnSubmitClicked() {
  profiles->SaveProfile(avatarId, frameId, nameInput->Value());
  avatarProfileTabContentArea->SetSelectedItemAsPlayerItem();
  frameProfileTabContentArea->SetSelectedItemAsPlayerItem();
  UI_Close();
}

void ProfileCreatePopup::OnMoreProfilesButton() {
  wantsMore = true;
  UI_Close();
  Engine::Dispatch<Game::CollectionPanelRequested>(isAvatarTab ? Game::CollectionTabType::Avatar
                                                               : Game::CollectionTabType::Frame);
}

}  // namespace UI
