/*
 * Pairs the popup that announces the daily challenge with the enforcer that decides when it may
 * appear. They share no members and meet only through the screen id and the saved flag.
 */
#pragma once

#include "app/i_manager.h"
#include "app/screen_id.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

/// There is a level for each day from now on.
class DailyChallengeUnlockPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<CustomButton> playButton;
  BOOST_DESCRIBE_CLASS(DailyChallengeUnlockPopup, (PopupScreen), (), (), (playButton))
};

class DailyChallengeUnlockedPopupEnforcer : public APopUpEnforcer {
 public:
  // Registering isn't enough to show the popup: it must also be unlocked, unseen and asked for in
  // the menu.
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::DailyChallenge; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::DailyChallengeUnlockPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::News; }

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(DailyChallengeUnlockedPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
