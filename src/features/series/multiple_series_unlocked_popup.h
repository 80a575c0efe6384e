/*
 * Declares the popup that announces the series and the enforcer that decides whether it may be
 * forced open. The enforcer holds no reference to the popup and names it by screen id.
 */
#pragma once

#include "app/screen_id.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

/// There are series now.
class MultipleSeriesUnlockedPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void OnPlayClicked();

  Engine::Ref<CustomButton> playButton;
  BOOST_DESCRIBE_CLASS(MultipleSeriesUnlockedPopup, (PopupScreen), (), (), (playButton))
};

/// Shows it once, on the first menu after they were unlocked.
class SerieUnlockPopupEnforcer : public APopUpEnforcer {
 public:
  // Asked about the present state: the app must be in the menu and the series manager must exist.
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::SerieUnlock; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::SerieModeUnlockedPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::News; }

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(SerieUnlockPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
