#pragma once

#include "ui/menu/main_menu_panel.h"

namespace Engine {
class Text;
}
namespace Game {
class WeeklyLeaderboardManager;
class WeeklyLeaderboardTournamentManager;
enum class WeeklyLeaderboardState;
}  // namespace Game

namespace UI {

class CustomButton;
class CustomButtonWithText;
class TimerText;
class TournamentList;
class TournamentWinnersController;
class WeeklyLeaderboardUIAnimator;

/// The menu's league panel: the standings of the week. When it has ended, a button pays what the player has won and
/// begins the next.
class WeeklyLeaderboardPanel : public AMainMenuPanelController {
 protected:
  void OnCreate() override;
  void OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) override;

 private:
  void OnStateChanged(Game::WeeklyLeaderboardState now);
  void ShowState();
  void UpdateData();
  void UpdateNavigationMark();
  void PresentUnlock();
  Engine::Task<> Continue();
  Engine::Task<> ShowRewards();

  Engine::Ref<Engine::Object> comingSoonGO, lockedGO, tournamentGO, listArea, continueArea;
  Engine::Ref<Engine::Text> lockText;
  Engine::Ref<TimerText> timerText;
  Engine::Ref<TournamentList> tournamentList;
  Engine::Ref<TournamentWinnersController> tournamentWinnersController;
  Engine::Ref<CustomButtonWithText> continueButton;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<WeeklyLeaderboardUIAnimator> uiAnimator;
  /// What the list gives up for it.
  float continueButtonHeight = 260;

  Engine::Ref<Game::WeeklyLeaderboardManager> manager;
  float listBottom = 0;
  bool isChanging = false;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardPanel, (AMainMenuPanelController), (), (),
                       (comingSoonGO, lockedGO, tournamentGO, listArea, continueArea, lockText, timerText,
                        tournamentList, tournamentWinnersController, continueButton, infoButton, uiAnimator,
                        continueButtonHeight))
};

}  // namespace UI
