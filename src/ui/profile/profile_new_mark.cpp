/*
 * Switches a mark on while an avatar or a frame is unlocked but not yet notified, and asks again
 * after any of four signals from the profile manager.
 */
#include "ui/profile/profile_new_mark.h"

#include "app/app_manager.h"
#include "app/profile_creation_manager.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ProfileNewMark)

using Profiles = Game::ProfileCreationManager;

void ProfileNewMark::OnStart() {
  if (auto* profiles = Game::AppManager::GetManager<Profiles>())
    for (auto* changed : {&profiles->OnAvatarUnlocked, &profiles->OnFrameUnlocked,
                          &profiles->OnAvatarUnlockNotified, &profiles->OnFrameUnlockNotified})
      Listen(*changed, [this](int) { Show(); });
  // Runs without the manager too; otherwise the mark would keep its loaded state until the first
  // signal.
  Show();
}

void ProfileNewMark::Show() {
  mark->SetActive(Profiles::AnyAvatarUnlockedButNotNotified() || Profiles::AnyFrameUnlockedButNotNotified());
}

}  // namespace UI
