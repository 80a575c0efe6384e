/*
 * Leads a player on from a lost level, either home or into another try. Each button first locks
 * both, then passes its real action as a callback to a request for a possible interstitial, so the
 * level flow moves on only when that callback runs. Opening the popup unlocks the buttons again.
 */
#include "level/lost/finish_fail_redirect_popup.h"

#include "app/ads/ad_requests.h"
#include "app/global_save_data.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "economy/multiplier_booster_timer_widget.h"
#include "engine/data/register.h"
#include "level/level_flow.h"
#include "level/level_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(FinishFailRedirectPopup)

using Engine::Dispatch;
using Game::InterstitialAdOrigin;

void FinishFailRedirectPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(homeButton->Clicked, &FinishFailRedirectPopup::OnCloseClicked);
  Listen(retryButton->Clicked, &FinishFailRedirectPopup::OnRetryClicked);
}

void FinishFailRedirectPopup::OnPropertiesSet() {
  if (Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled)
    currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGHSI, Self().Parent(), CurrencyPanelItem::PGHSI});
}

void FinishFailRedirectPopup::On_UIOpen() {
  // With the setting on, home is hidden at level 1 and shown from level 2; with it off, home shows
  // at level 1 too.
  homeButton->Self().SetActive(!hidesHomeOnFirstLevel || Game::GlobalSaveData::Level.Amount() > 1);
  homeButton->SetInteractable(true);
  retryButton->SetInteractable(true);
  multiplierBoosterTimerWidget->Refresh();
}

void FinishFailRedirectPopup::OnCloseClicked() {
  homeButton->SetInteractable(false);
  retryButton->SetInteractable(false);
  // The popup may be gone when the callback runs, so the Ref is tested before closing; the return
  // to the menu happens either way.
  const auto leave = [self = Engine::Ref<FinishFailRedirectPopup>(*this)] {
    if (self) self->UI_Close();
    Game::LevelFlow::ReturnMenu(Game::ReturnToMenuState::Fail);
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::finish_fail_to_home, GetScreenId(), leave});
}

void FinishFailRedirectPopup::OnRetryClicked() {
  homeButton->SetInteractable(false);
  retryButton->SetInteractable(false);
  const auto retry = [] { Dispatch<Game::RetryGame>(Game::RetryReason::Fail, std::vector<Game::BoosterType>()); };
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::finish_fail_retry, GetScreenId(), retry});
}

}  // namespace UI
