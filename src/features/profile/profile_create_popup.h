#pragma once

#include "ui/frame/popup_base.h"

namespace Engine {
class TextField;
}
namespace Game {
class ProfileCreationManager;
}

namespace UI {

class AvatarProfileTabContentArea;
class CustomToggle;
class FrameProfileTabContentArea;
class ProfileFrame;

/// Where players say who they are: a name, a picture, a frame.
class ProfileCreatePopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void ListenToTabs();
  void SetTabSelected(bool isAvatar);
  void UpdateNewMarks();
  void OnAvatarItemSelected(int id);
  void OnFrameItemSelected(int id);
  void OnSubmitClicked();
  void OnMoreProfilesButton();

  Engine::Ref<CustomButton> submitButton, moreProfilesButton, editNameButton;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<Engine::TextField> nameInput;
  Engine::Ref<CustomToggle> avatarProfileTabToggle, frameProfileTabToggle;
  /// Something in the tab is new.
  Engine::Ref<Engine::Object> avatarTabNotifIcon, frameTabNotifIcon;
  Engine::Ref<AvatarProfileTabContentArea> avatarProfileTabContentArea;
  Engine::Ref<FrameProfileTabContentArea> frameProfileTabContentArea;

  Engine::Ref<Game::ProfileCreationManager> profiles;
  /// What is chosen, but not saved yet.
  int avatarId = 0, frameId = 0;
  bool isAvatarTab = true;
  /// Who only looks for more in the album finds all that again.
  bool wantsMore = false;
  BOOST_DESCRIBE_CLASS(ProfileCreatePopup, (PopupScreen), (), (),
                       (submitButton, moreProfilesButton, editNameButton, profileFrame, nameInput,
                        avatarProfileTabToggle, frameProfileTabToggle, avatarTabNotifIcon, frameTabNotifIcon,
                        avatarProfileTabContentArea, frameProfileTabContentArea))
};

}  // namespace UI
