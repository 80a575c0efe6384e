/*
 * Declares the join popup of the win streak, the reason it is opened with, and two text helpers.
 * The reason travels in the properties and chooses between inviting and waiting.
 */
#pragma once

#include <string>

#include "engine/data/named_enum.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

// Names are enough for the Ref members below; the source file includes the full types.
class CustomButtonWithText;
class TimerWidget;

/// To join, or, after a lost streak, to see when that is possible again.
NAMED_ENUM(WinStreakJoinPopupReason, None = 0, AvailableForJoining = 1, Fail = 2)

struct WinStreakJoinablePopupProperties : WindowProperties {
  // Opened without a reason, the popup invites.
  WinStreakJoinPopupReason winStreakJoinPopupReason = WinStreakJoinPopupReason::AvailableForJoining;

  WinStreakJoinablePopupProperties() = default;
  explicit WinStreakJoinablePopupProperties(WinStreakJoinPopupReason reason) : winStreakJoinPopupReason(reason) {}
};

/// Invites the player to a climb.
class WinStreakJoinablePopup : public PopupBase<WinStreakJoinablePopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;

 private:
  // Sets each button and the timer on or off for either form, so it can be called again while the
  // popup is open.
  void SetPopupVisuals(WinStreakJoinPopupReason reason);
  void OnDataUpdated();
  void OnJoinClicked();

  Engine::Ref<Engine::Text> titleText, rewardAmountText, infoText;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<CustomButtonWithText> joinButton, noThanksButton, continueButton;
  // Boost.Describe knows only the members listed here, so a new widget field has to be added to
  // this list to be visible to reflection.
  BOOST_DESCRIBE_CLASS(WinStreakJoinablePopup, (PopupScreen), (), (),
                       (titleText, rewardAmountText, infoText, timerWidget, joinButton, noThanksButton,
                        continueButton))
};

/// Of the phase that runs.
std::string WinStreakTitle();
/// "2,000"
std::string WinStreakPool();

}  // namespace UI
