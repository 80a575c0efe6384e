#pragma once

#include <vector>

#include "engine/data/template.h"
#include "menu/main_menu_panel.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine
namespace Game {
class WeeklyLeaderboardManager;
struct RewardData;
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
  void OnMainMenuSelectedIndexChanged(bool withNavigationButton) override;
  bool IsLocked() const override;

 private:
  void OnStateChanged();
  void ShowState();
  void ShowStandings();
  void UpdateNavigationMark();
  /// The first visit begins the first week.
  void PresentUnlock();
  /// From a week that has ended to the next.
  Engine::Task<> Continue();
  Engine::Task<> ShowRewards(std::vector<Game::RewardData> rewards, int rank);

  Engine::Ref<Engine::Object> comingSoonGO, lockedGO, tournamentGO, listArea;
  Engine::Ref<Engine::Text> lockText;
  Engine::Ref<TimerText> timerText;
  Engine::Ref<TournamentList> tournamentList;
  Engine::Ref<TournamentWinnersController> tournamentWinnersController;
  Engine::Ref<CustomButtonWithText> continueButton;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<WeeklyLeaderboardUIAnimator> uiAnimator;
  Engine::Ref<Engine::CanvasGroup> listGroup;
  /// What the list gives up for it.
  float continueButtonHeight = 200;

  Engine::Ref<Game::WeeklyLeaderboardManager> manager;
  float listHeight = 0;
  Engine::Routine change;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardPanel, (AMainMenuPanelController), (), (),
                       (comingSoonGO, lockedGO, tournamentGO, listArea, lockText, timerText, tournamentList,
                        tournamentWinnersController, continueButton, infoButton, uiAnimator, listGroup,
                        continueButtonHeight))
};

}  // namespace UI
