#pragma once

#include "menu/main_menu_panel.h"

namespace Engine {
class Text;
}

namespace UI {

class DailyChallengeCalender;
class DailyPlayButtons;
class FilledRewardWidget;
class TimerWidget;

/// The calendar in the main menu: what became of each day, what the month has to give, and today's level.
class DailyChallengePanel : public AMainMenuPanelController {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnMainMenuSelectedIndexChanged(bool withNavigationButton) override;
  void OnRectChanged() override { FitContent(); }
  bool IsLocked() const override;

 private:
  void InitializeContent();
  void SetUpButtons();
  void ShowPlayTerm();
  void FitContent();
  void OnPlayClicked();
  Engine::Task<> Play();
  /// Fetches the level of the selected day where it is missing, and tells the player when that can't be.
  Engine::Task<bool> CanPlay();
  void StartLevel() const;

  Engine::Ref<DailyChallengeCalender> calender;
  Engine::Ref<FilledRewardWidget> filledRewardWidget;
  Engine::Ref<Engine::Object> contentParent, lockedParent, completedButton, countDownParent, loadingMark;
  Engine::Ref<Engine::Text> lockedText;
  Engine::Ref<DailyPlayButtons> playButtons;
  Engine::Ref<TimerWidget> countDownUntilNewDay;
  BOOST_DESCRIBE_CLASS(DailyChallengePanel, (AMainMenuPanelController), (), (),
                       (calender, filledRewardWidget, contentParent, lockedParent, completedButton, countDownParent,
                        loadingMark, lockedText, playButtons, countDownUntilNewDay))
};

}  // namespace UI
