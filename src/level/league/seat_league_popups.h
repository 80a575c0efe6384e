#pragma once

#include "app/screen_id.h"
#include "ui/frame/animated_info_popup.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace Engine {
class Text;
}
namespace Game {
struct ChestData;
}

namespace UI {

class CustomButton;
class CustomButtonWithText;
class RewardBox;
class RewardItemContainer;
class TimerText;
class TournamentList;
class TournamentWinnersController;

/// A league is open: the player may join.
class SeatLeagueJoinPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void Join();

  Engine::Ref<CustomButtonWithText> joinButton;
  Engine::Ref<TimerText> timerText;
  Engine::Ref<Engine::Text> infoText;
  BOOST_DESCRIBE_CLASS(SeatLeagueJoinPopup, (PopupScreen), (), (), (joinButton, timerText, infoText))
};

/// Explains crowns, ranks and prizes.
class SeatLeagueInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> prizeText;
  BOOST_DESCRIBE_CLASS(SeatLeagueInfoPopup, (AnimatedInfoPopup), (), (), (prizeText))
};

/// How the league stands.
class SeatLeagueProgressPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<TimerText> timerText;
  Engine::Ref<TournamentList> tournamentList;
  Engine::Ref<TournamentWinnersController> tournamentWinnersController;
  BOOST_DESCRIBE_CLASS(SeatLeagueProgressPopup, (PopupScreen), (), (),
                       (infoButton, timerText, tournamentList, tournamentWinnersController))
};

/// The league is over: the player's rank, and what it has earned.
class SeatLeagueFinishedPopup : public PopupBase<> {
 protected:
  void On_UIOpen() override;
  void OnCloseClicked() override;

 private:
  void ShowPrize(const Game::ChestData* prize);

  Engine::Ref<Engine::Text> infoText;
  Engine::Ref<RewardBox> rewardBox;
  Engine::Ref<Engine::Object> failVisual;
  /// Below a chest, what is in it.
  Engine::Ref<Engine::Object> contentRow;
  std::vector<Engine::Ref<RewardItemContainer>> contents;
  BOOST_DESCRIBE_CLASS(SeatLeagueFinishedPopup, (PopupScreen), (), (),
                       (infoText, rewardBox, failVisual, contentRow, contents))
};

/// Brings that popup back to the menu until the player has seen it.
class SeatLeagueFinishedPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::SeatLeagueFinished; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::SeatLeagueFinishedPopup; }

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(SeatLeagueFinishedPopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// Says something that the player can only take note of.
class SeatLeagueConnectionRequiredPopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButtonWithText> continueButton;
  BOOST_DESCRIBE_CLASS(SeatLeagueConnectionRequiredPopup, (PopupScreen), (), (), (continueButton))
};

}  // namespace UI
