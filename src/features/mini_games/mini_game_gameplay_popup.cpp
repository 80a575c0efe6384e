#include "features/mini_games/mini_game_gameplay_popup.h"

#include "app/haptic_helper.h"
#include "economy/store/remove_banner_widget.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"
#include "features/mini_games/mini_game_widgets.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(MiniGameGameplayPopup)

using Engine::Dispatch;

void MiniGameGameplayPopup::OnCreate() {
  PopupScreen::OnCreate();
  if (infoButton) {
    Listen(infoButton->Clicked, [] {
      if (const auto* game = PlayedMiniGame())
        UIFrame::Instance()->OpenWindow(MiniGameScreens::Of(game->MiniGameType()).info);
    });
    // What an explanation lifts would shine through the other one.
    Listen<Game::MiniGameTutorialStarted>([this] { infoButton->SetInteractable(false); });
    Listen<Game::MiniGameTutorialCompleted>([this] { infoButton->SetInteractable(true); });
  }
  if (showRewardsButton)
    Listen(showRewardsButton->Clicked, [] {
      Dispatch<Game::MiniGameRewardPopupClicked>();
      if (const auto* game = PlayedMiniGame())
        UIFrame::Instance()->OpenWindow(MiniGameScreens::Of(game->MiniGameType()).rewards);
    });
  if (timerWidget) Listen(timerWidget->OnTimerEnd, [this] { timerWidget->Self().SetActive(false); });
  Listen<Game::MiniGameNoTickets>([this](bool canEarnMore) {
    Game::HapticHelper::Play(Game::HapticType::Warning);
    if (notEnoughTicketAnimation && canEarnMore) notEnoughTicketAnimation->Show();
  });
  Listen<Game::MiniGameTutorialCompleted>(&MiniGameGameplayPopup::ShowBanner);
  Listen<Game::MiniGameLevelHalt>([this] {
    if (!IsShown()) return;
    OnLevelHalt();
    UI_Close();
  });
}

void MiniGameGameplayPopup::On_UIOpen() {
  const auto* game = FindMiniGame(GetScreenId());
  if (!game) return;
  if (timerWidget) {
    timerWidget->Self().SetActive(!game->IsInFinalPlay());
    timerWidget->UseUTC();
    timerWidget->SetWaitUntil(game->CurrentEventEndDateUTC());
  }
  if (notEnoughTicketAnimation) notEnoughTicketAnimation->Hide();
  if (removeBannerWidget) removeBannerWidget->Self().SetActive(false);
  HideBanner(!game->IsTutorialCompleted());
  if (game->IsTutorialCompleted()) ShowBanner();
  Dispatch<Game::MiniGameUIProvided>(game->MiniGameType());
}

void MiniGameGameplayPopup::ShowBanner() {
  if (!IsShown()) return;
  if (removeBannerWidget) {
    removeBannerWidget->Self().SetActive(true);
    removeBannerWidget->TryShow();
  }
  HideBanner(false);
}

void MiniGameGameplayPopup::OnCloseClicked() { Dispatch<Game::MiniGameExitRequested>(); }

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::MiniGameGameplayPopup>();
}  // namespace Engine
