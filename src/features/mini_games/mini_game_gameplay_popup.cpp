/*
 * Frames a mini-game on the screen, with its timer, banner, buttons and the notice about missing
 * tickets. On opening it prepares its widgets and then sends MiniGameUIProvided, on which the
 * controller starts the level. The way out runs through signals too: the close button asks with
 * MiniGameExitRequested, and the popup closes itself when MiniGameLevelHalt comes back. The
 * widgets are optional, so they are checked before use.
 */
#include "features/mini_games/mini_game_gameplay_popup.h"

#include "app/haptic_helper.h"
#include "app/signals.h"
#include "economy/store/remove_banner_widget.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "features/mini_games/mini_game_gameplay_controller.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"
#include "features/mini_games/mini_game_widgets.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MiniGameGameplayPopup)

using Engine::Dispatch;

namespace {

void Tell(std::string_view term) { Dispatch<Common::RequestInfoDialog>(Engine::Localise(term)); }

}  // namespace

void MiniGameGameplayPopup::OnCreate() {
  PopupScreen::OnCreate();
  if (infoButton) {
    Listen(infoButton->Clicked, [] {
      if (const auto* game = PlayedMiniGame()) OpenScreen(MiniGameScreens::Of(game->MiniGameType()).info);
    });
    // What an explanation lifts would shine through the other one.
    Listen<Game::MiniGameTutorialStarted>([this] { infoButton->SetInteractable(false); });
    Listen<Game::MiniGameTutorialCompleted>([this] { infoButton->SetInteractable(true); });
  }
  if (showRewardsButton)
    Listen(showRewardsButton->Clicked, [] {
      Dispatch<Game::MiniGameRewardPopupClicked>();
      if (const auto* game = PlayedMiniGame()) OpenScreen(MiniGameScreens::Of(game->MiniGameType()).rewards);
    });
  if (timerWidget) Listen(timerWidget->OnTimerEnd, &MiniGameGameplayPopup::OnTimeIsUp);
  Listen<Game::MiniGameNoTickets>([this](bool canEarnMore) {
    Game::HapticHelper::Play(Game::HapticType::Warning);
    // With no way to earn more, a dialog says so; otherwise the small animation on the screen is
    // enough.
    if (!canEarnMore) return Tell("LevelFail/TimeTitle");
    if (notEnoughTicketAnimation) notEnoughTicketAnimation->Show();
  });
  Listen<Game::MiniGameTutorialCompleted>(&MiniGameGameplayPopup::ShowBanner);
  Listen<Game::MiniGameLevelHalt>([this] {
    // The signal names no game, so every popup of this kind hears it, and only the one that is
    // shown reacts.
    if (!IsShown()) return;
    OnLevelHalt();
    UI_Close();
  });
}

void MiniGameGameplayPopup::On_UIOpen() {
  const auto* game = FindMiniGame(GetScreenId());
  if (!game) return;
  if (timerWidget) {
    // Hidden only when the popup is seen again during the final play. Switching it off also
    // silences OnTimeIsUp.
    timerWidget->Self().SetActive(!IsSeenAgain() || !game->IsInFinalPlay());
    timerWidget->UseUTC();
    timerWidget->SetWaitUntil(game->CurrentEventEndDateUTC());
  }
  if (notEnoughTicketAnimation) notEnoughTicketAnimation->Hide();
  if (removeBannerWidget) removeBannerWidget->Self().SetActive(false);
  // The banner stays away until the tutorial is completed. If that happens while the popup is
  // open, the listener from OnCreate calls ShowBanner.
  HideBanner(!game->IsTutorialCompleted());
  if (game->IsTutorialCompleted()) ShowBanner();
  // Has to be last: the level may start within this call and should find the screen ready.
  Dispatch<Game::MiniGameUIProvided>(game->MiniGameType());
}

void MiniGameGameplayPopup::OnTimeIsUp() {
  if (!timerWidget->Self().IsActive()) return;  // the player knows
  timerWidget->Self().SetActive(false);
  const auto* game = FindMiniGame(GetScreenId());
  // Says nothing when the event isn't in its final play or is already completed.
  if (!game || !game->IsInFinalPlay() || game->IsCurrentEventCompleted()) return;
  const auto* gameplay = game->Self().GetInChildren<Game::MiniGameGameplayController>();
  // With the default of 1 ticket needed, 2 tickets left bring the message that they are still
  // valid, and 0 bring the one about time. Without a controller it is also the latter.
  Tell(gameplay && gameplay->CanPlayOn() ? "TicketsLeft/StillValid" : "LevelFail/TimeTitle");
}

void MiniGameGameplayPopup::ShowBanner() {
  // The tutorial signal reaches popups that aren't open as well.
  if (!IsShown()) return;
  if (removeBannerWidget) {
    removeBannerWidget->Self().SetActive(true);
    removeBannerWidget->TryShow();
  }
  HideBanner(false);
}

// Doesn't close anything itself, because the player may first be asked whether to give up the
// remaining tickets.
void MiniGameGameplayPopup::OnCloseClicked() { Dispatch<Game::MiniGameExitRequested>(); }

}  // namespace UI

namespace Engine {
// An explicit instantiation, which places the code of RecordOf for this popup in this translation
// unit.
template const RecordType& RecordOf<UI::MiniGameGameplayPopup>();
}  // namespace Engine
