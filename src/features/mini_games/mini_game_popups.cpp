/*
 * Runs the invitation to a mini-game and the question before leaving one. The enforcer decides
 * from the manager's state whether the invitation may open by itself, and the invitation's first
 * opening sets the flag that stops it from doing so again. Both popups leave entering and quitting
 * to the manager.
 */
#include "features/mini_games/mini_game_popups.h"

#include "app/audio_manager.h"
#include "app/game_event_types.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MiniGameIntroductionPopup)
COMPONENT(MiniGameIntroductionPopupEnforcer)
COMPONENT(MiniGameExitConfirmationPopup)

using Game::MiniGameType;

// The invitation

void MiniGameIntroductionPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(confirmEntryButton->Clicked, &MiniGameIntroductionPopup::OnConfirmed);
}

void MiniGameIntroductionPopup::On_UIOpen() {
  auto* manager = FindMiniGame(miniGame);
  if (!manager) return;
  // Later openings skip this block: they play no sound and only set the timer. Saving at once
  // keeps the flag over a restart.
  if (!manager->IsJoinPopupShown()) {
    manager->SetJoinPopupShown(true);
    manager->SaveEventData();
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  }
  timerWidget->UseUTC();
  timerWidget->SetWaitUntil(manager->CurrentEventEndDateUTC());
}

void MiniGameIntroductionPopup::OnConfirmed() {
  auto* manager = FindMiniGame(miniGame);
  if (!manager) return UI_Close();
  // The popup may be gone by the time the manager calls back, so the callback holds a reference it
  // can test rather than a bare `this`.
  manager->RequestGameplay([popup = Engine::Ref(*this)] {
    if (popup) popup->UI_Close();
  });
}

const Game::BaseMiniGameEventManager& MiniGameIntroductionPopupEnforcer::Manager() const {
  // The result isn't tested: the enforcer must have the game's manager on its own object or above
  // it.
  return *Self().GetInParents<Game::BaseMiniGameEventManager>();
}

bool MiniGameIntroductionPopupEnforcer::CanEnforcePopup() const {
  const auto& manager = Manager();
  // Who has found the way in without it needs no invitation.
  return !manager.IsJoinPopupShown() && !manager.EnteredGameplayThisCycle() && manager.IsEventOnGoing() &&
         manager.Available() && !manager.Locked();
}

PopupEnforcerPriority MiniGameIntroductionPopupEnforcer::PopupPriority() const {
  switch (Manager().MiniGameType()) {
    case MiniGameType::Quillfen:
      return PopupEnforcerPriority::CauldronJoin;
    case MiniGameType::ClueHunt:
      return PopupEnforcerPriority::ClueHuntJoin;
    case MiniGameType::DuneRampart:
      return PopupEnforcerPriority::BrickBreakerJoin;
    case MiniGameType::SecretRecipe:
      return PopupEnforcerPriority::SecretRecipeJoin;
    // Every type without a case of its own shares this priority, so a new game needs a case to get
    // its own turn.
    default:
      return PopupEnforcerPriority::CarnivalCatchJoin;
  }
}

ScreenId MiniGameIntroductionPopupEnforcer::ScreenId() const {
  return MiniGameScreens::Of(Manager().MiniGameType()).introduction;
}

// Leaving

void MiniGameExitConfirmationPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(stayButton->Clicked, &MiniGameExitConfirmationPopup::OnCloseClicked);
  // The manager is looked up at the click, not when the popup is created, because it has to be
  // that of the game being played then.
  Listen(quitButton->Clicked, [] {
    if (auto* manager = PlayedMiniGame()) manager->QuitGameplayAndTerminateEvent();
  });
  // The signal can come while the popup is hidden, and then there is nothing to close.
  Listen<Game::MiniGameLevelHalt>([this] {
    if (IsShown()) UI_Close();
  });
}

void MiniGameExitConfirmationPopup::On_UIOpen() {
  // The number comes with each opening, so it is written here and not in `OnCreate`.
  ticketCountText->SetText(std::to_string(Properties().TicketsToBeLost));
}

}  // namespace UI
