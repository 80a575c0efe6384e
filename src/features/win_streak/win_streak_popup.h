#pragma once

#include "features/win_streak/win_streak_event_data.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButtonWithText;
class EventTutorialPanel;
class TimerWidget;
class WinStreakTower;

struct WinStreakEventPopupProperties : WindowProperties {
  Game::WinStreakEventPopupAnimationState winStreakEventPopupAnimationState =
      Game::WinStreakEventPopupAnimationState::None;
  /// After the player has seen how the streak was lost.
  Engine::Completion<> onCompleteAction;

  WinStreakEventPopupProperties() = default;
  explicit WinStreakEventPopupProperties(Game::WinStreakEventPopupAnimationState state,
                                         Engine::Completion<> onComplete = {})
      : winStreakEventPopupAnimationState(state), onCompleteAction(std::move(onComplete)) {}
};

/// The tower of a climb: how far the player is, who is still there, and what the last level changed.
class WinStreakPopup : public PopupBase<WinStreakEventPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  using Form = Game::WinStreakEventPopupAnimationState;

  void ShowCounts(int step, int climbers);
  void ShowMessage();
  void ShowButtons(bool to);
  Engine::Task<> Play();
  void OfferNextClimb();

  Engine::Ref<Engine::Text> titleText, stageText, playerCountText, messageText;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<WinStreakTower> tower;
  Engine::Ref<CustomButtonWithText> tapToContinueButton;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<EventTutorialPanel> infoPanel;
  Engine::Ref<Engine::Text> infoStepsText, infoPrizeText;

  /// Kept from the opening to the closing: the properties may be others by then.
  Form form = Form::None;
  BOOST_DESCRIBE_CLASS(WinStreakPopup, (PopupScreen), (), (),
                       (titleText, stageText, playerCountText, messageText, timerWidget, tower, tapToContinueButton,
                        infoButton, infoPanel, infoStepsText, infoPrizeText))
};

}  // namespace UI
