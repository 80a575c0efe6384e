#pragma once

#include "app/game_types.h"
#include "app/i_manager.h"
#include "ui/frame/animated_info_popup.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace Engine {
class Text;
}
namespace Game {
class BaseMiniGameEventManager;
}

namespace UI {

class TimerWidget;

// The popups around every mini-game. A game writes only their templates, which say with `miniGame` whose they are;
// the step-by-step explanation needs no more than an `AnimatedInfoPopup`.

/// Invites the player, and counts down to the end.
class MiniGameIntroductionPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  void OnConfirmed();

  Game::MiniGameType miniGame{};
  Engine::Ref<CustomButton> confirmEntryButton;
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(MiniGameIntroductionPopup, (PopupScreen), (), (),
                       (miniGame, confirmEntryButton, timerWidget))
};

/// Opens that popup once on the menu. It stands beside the game's manager.
class MiniGameIntroductionPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void Initialize() override { RegisterForcePopup(); }
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override;
  UI::ScreenId ScreenId() const override;
  /// It introduces a game that the player doesn't know yet, and that ends in a few days.
  PopupUrgency Urgency() const override { return PopupUrgency::News; }

 private:
  const Game::BaseMiniGameEventManager& Manager() const;
  BOOST_DESCRIBE_CLASS(MiniGameIntroductionPopupEnforcer, (APopUpEnforcer), (), (), ())
};

struct MiniGameExitConfirmationProperties : WindowProperties {
  int TicketsToBeLost = 0;
};

/// The time is up: whoever leaves now loses these tickets.
class MiniGameExitConfirmationPopup : public PopupBase<MiniGameExitConfirmationProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<CustomButton> stayButton, quitButton;
  Engine::Ref<Engine::Text> ticketCountText;
  BOOST_DESCRIBE_CLASS(MiniGameExitConfirmationPopup, (PopupScreen), (), (),
                       (stayButton, quitButton, ticketCountText))
};

}  // namespace UI
