/*
 * Lets the player claim a win once and then leads on. ShowWin opens the choice, and the continue
 * button, the close button and the advertisement's result all pass through the private Take, which
 * lets the first one pay through WinReward. Leave then picks the next level or home, while closing
 * goes straight for home. Both ways can first ask for an interstitial and go on in its callback.
 */
#include "level/won/level_success_popup.h"

#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "economy/banners/banner_offer_area.h"
#include "economy/skip_it_widget.h"
#include "engine/data/register.h"
#include "level/level_flow.h"
#include "level/level_signals.h"
#include "level/win_reward.h"
#include "level/won/level_success_remote_config.h"

namespace UI {

REMOTE_CLASS(LevelSuccessRemoteConfig)

using Engine::Dispatch;
using Game::InterstitialAdOrigin;

void LevelSuccessScreen::OnCreate() {
  PopupScreen::OnCreate();
  Listen(continueButton->Clicked, &LevelSuccessScreen::OnContinueLevelClicked);
  Listen(rewardedButton->OnResult, &LevelSuccessScreen::HandleRewardedAdResult);
  // While an advertisement is on its way, nothing else can be chosen.
  Listen(rewardedButton->OnAdRequested, [this] { SetInteractableStateOfButtons(false); });
  Listen<Common::RemoteConfigFetched>(
      [this] { continueButton->Self().SetActive(LevelSuccessRemoteConfig::IsNextLevelButtonActive); });
}

void LevelSuccessScreen::OnPropertiesSet() {
  currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGSI, Self().Parent(), CurrencyPanelItem::PGSI});
}

void LevelSuccessScreen::On_UIOpen() {
  // ShowWin clears the taken flag, so running it on a repeated opening would offer the choice
  // again.
  if (!IsSeenAgain()) ShowWin();
}

void LevelSuccessScreen::ShowWin() {
  taken = false;
  rewardedButton->SetData({std::string(Engine::NameOf(GetScreenId())), RewardedDiffInfo(),
                           Game::RewardedAdOrigin::finish_success_rewarded_claim, nullptr});
  SetInteractableStateOfButtons(true);
  continueButton->Self().SetActive(true);
  // Strictly above the limit: with the default of 10, the button first appears at 11.
  rewardedButton->Self().SetActive(Game::GlobalSaveData::Level.Amount() >
                                   LevelSuccessRemoteConfig::LevelWinMultiplierUnlockLevel);
  HasOffers() ? bannerOfferArea->Show(std::string(Engine::NameOf(GetScreenId()))) : bannerOfferArea->Clear();
}

void LevelSuccessScreen::On_UIClose() {
  bannerOfferArea->Hide();
  currencyPanel.Reset();
  SetInteractableStateOfButtons(true);
}

void LevelSuccessScreen::SetInteractableStateOfButtons(bool to) {
  rewardedButton->SetInteractable(to);
  continueButton->SetInteractable(to);
}

// The reward

bool LevelSuccessScreen::Take(int times, bool isRewarded) {
  // An advertisement can answer after the popup has gone or another choice was made; such an
  // answer pays nothing here.
  if (taken || !IsShown()) return false;
  taken = true;
  SetInteractableStateOfButtons(false);
  // The result is ignored on purpose of the flow: a win without any pay still has to lead on.
  Game::WinReward::Take(times, isRewarded);
  return true;
}

void LevelSuccessScreen::OnContinueLevelClicked() {
  if (Take(1)) Leave(false);
}

void LevelSuccessScreen::HandleRewardedAdResult(bool success) {
  if (success) {
    if (Take(RewardedMultiplier(), true)) Leave(true);
  } else if (!taken) {
    // Undoes the lock set when the advertisement was requested. After a choice the buttons stay
    // locked until the popup closes.
    SetInteractableStateOfButtons(true);
  }
}

void LevelSuccessScreen::OnCloseClicked() {
  // Closing claims the plain reward and skips Leave, so it leads home even where a next level
  // would follow.
  if (Take(1)) GoBackHomeAfterInter();
}

// The way on

void LevelSuccessScreen::Leave(bool fromRewarded) {
  if (!IsForcedToRedirectHome()) return GoToNextLevel();
  // Who has just watched an advertisement isn't shown another.
  fromRewarded ? GoHome() : GoBackHomeAfterInter();
}

void LevelSuccessScreen::GoToNextLevel() {
  // The request may be answered late, so the callback holds a Ref and does nothing once the screen
  // is gone.
  const auto start = [self = Engine::Ref<LevelSuccessScreen>(*this)] {
    if (!self) return;
    self->UI_Close();
    Dispatch<Game::GameSuccessNextLevel>();
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::finish_win_to_next_level, GetScreenId(), start});
}

void LevelSuccessScreen::GoBackHomeAfterInter() {
  const auto go = [self = Engine::Ref<LevelSuccessScreen>(*this)] {
    if (self) self->GoHome();
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{InterstitialAdOrigin::finish_win_to_home, GetScreenId(), go});
}

void LevelSuccessScreen::GoHome() {
  UI_Close();
  Game::LevelFlow::ReturnMenu(Game::ReturnToMenuState::Win);
}

}  // namespace UI

namespace Engine {
// The header declares this instantiation extern, so the other sources rely on the one made here.
template const RecordType& RecordOf<UI::LevelSuccessScreen>();
}  // namespace Engine
