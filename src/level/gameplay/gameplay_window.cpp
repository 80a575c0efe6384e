/*
 * Holds one window for each type of game and keeps at most one of them current. A prepared level
 * closes the old window, chooses the new one by its type, hands it the level and opens it; a
 * resumed level opens the current one again, and the menu closes it. The handlers registered in
 * OnCreate pass other signals on to the current window. It is null between levels, so each of them
 * checks it first.
 */
#include "level/gameplay/gameplay_window.h"

#include "app/ads/audio_ad_remote_config.h"
#include "app/app_manager.h"
#include "app/signals.h"
#include "economy/hud/currency_panel_info.h"
#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/gameplay/in_game_offer_buttons.h"
#include "level/gameplay/level_based_gameplay_window.h"
#include "level/gameplay/ui_item_coloring_controller.h"
#include "level/level_signals.h"
#include "sdk/core/lumo_premium.h"
#include "ui/frame/in_reach.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(GameplayWindow)

using Game::GameBaseType;

void GameplayWindow::OnCreate() {
  Listen<LevelPrepared>(&GameplayWindow::OnPreparedGameplayLevel);
  Listen<LevelResumed>([this](bool fromSave) { Open(true, fromSave); });
  Listen<Common::GameplayFinished>([this] {
    if (currentGameplayWindow) currentGameplayWindow->GameplayFinished();
  });
  Listen<Game::GameplayStateChanged>(&GameplayWindow::OnGameStateChanged);
  Listen<Common::DisplayMenu>(&GameplayWindow::Close);
  const auto showTitle = [this](bool show) {
    if (currentGameplayWindow) currentGameplayWindow->ChangeLevelTextEnable(show);
  };
  Listen<Common::AudioAdStarted>([showTitle] { showTitle(false); });
  Listen<Common::AudioAdCompleted>([showTitle] { showTitle(true); });
  // The bar of coins and lives lies over the same places.
  Listen<UpdateCurrencyPanelVisibility>([this] { ShowTop(false); });
  Listen<ResetCurrencyPanelVisibility>([this] { ShowTop(true); });
  for (const auto& [type, window] : gameplayWindows)
    if (window) window->Initialize(*uiItemColoringController);
}

void GameplayWindow::OnEnable() {
  // Only now has everything in them been created, and hears what happens.
  for (const auto& [type, window] : gameplayWindows)
    if (window && window != currentGameplayWindow) window->Self().SetActive(false);
}

void GameplayWindow::On_UIOpen() { StartRoutine(TellReady()); }

Engine::Task<> GameplayWindow::TellReady() {
  co_await Engine::EndOfFrame();
  Engine::Dispatch<GameplayWindowReady>();
}

void GameplayWindow::OnPreparedGameplayLevel(const GameBaseType& type, const Level& level, const bool& fromSave) {
  // Even if the same window is chosen again, it is closed for the old level before it gets the new
  // one.
  Close();
  const auto* window = gameplayWindows.Find(type);
  auto* puzzle = dynamic_cast<Game::QuestionBasedLevel*>(level.Get());
  currentGameplayWindow = window && puzzle ? *window : nullptr;
  // A type without a window, or a level that isn't question-based, leaves nothing current, and
  // Open isn't reached.
  if (!currentGameplayWindow) return;
  // Comes before Difficulty() is read and before Open, since this call is what tells the window
  // its level.
  currentGameplayWindow->SetProperties(*puzzle, fromSave);
  // Beside it the sign of an advertisement finds room.
  const bool hasAudioAds = Game::AudioAdRemoteConfig::IsAudioAdsActive && !SDK::LumoPremium::IsPremium();
  settingsButton->SetAnchoredPosition({hasAudioAds ? -50.f : -75.f, settingsButton->AnchoredPosition().y});
  if (type == GameBaseType::DailyChallenge)
    uiItemColoringController->PrepareForDailyChallenge();
  else
    uiItemColoringController->Prepare(currentGameplayWindow->Difficulty());
  Open(false, fromSave);
}

void GameplayWindow::GoBack() {
  // A helper in the hand is in front, and can be taken back.
  const auto* boosters = Game::AppManager::GetManager<Game::BoosterManager>();
  // Going back puts a prepared booster away first. In a booster tutorial it is kept, and the
  // settings button gets its turn.
  if (boosters && !boosters->IsInTutorial() && boosters->Prepared() != Game::BoosterType::None)
    return Engine::Dispatch<Game::DisposeBooster>(boosters->Prepared());
  if (IsInReach(*settingsButton)) settingsButton->Get<CustomButton>()->Clicked();
}

void GameplayWindow::ShowTop(bool show) {
  for (const auto& part : top) {
    // The parts are made invisible and let touches through, but stay active.
    part->alpha = show ? 1.f : 0.f;
    part->blocksTouches = show;
  }
}

void GameplayWindow::Open(bool isResume, bool fromSave) {
  ShowTop(true);
  if (successConfetti) successConfetti->Stop(true);
  if (currentGameplayWindow) currentGameplayWindow->OnUIOpen(isResume, fromSave);
  inGameMediumPackButton->Show();
}

void GameplayWindow::Close() {
  if (successConfetti) successConfetti->Stop(true);
  // The pointer is cleared before OnUIClose runs, so signals sent from there find no current
  // window and a second Close does nothing to it.
  if (const auto closed = std::exchange(currentGameplayWindow, nullptr)) closed->OnUIClose();
}

void GameplayWindow::OnGameStateChanged(const Game::GameStateChangeContainer& change) {
  if (change.NewState == Game::GameplayState::Success && successConfetti) successConfetti->Play();
  // UserControl alone turns this on; every other state, Success included, turns it off.
  controls->blocksTouches = change.NewState == Game::GameplayState::UserControl;
}

}  // namespace UI
