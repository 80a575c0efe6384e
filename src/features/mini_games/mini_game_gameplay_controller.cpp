/*
 * Starts, stops and leaves the level of a mini-game. StartLevel builds the level if needed and
 * merely queues the game's screen; the level begins in OnUIProvided, when that screen reports that
 * it is open. HaltLevel undoes either stage, and OnExitRequested chooses between halting, ending
 * the event and asking the player. Two flags carry the state: isWaitingForUI from the request
 * until the screen comes, isGameplayActive from then until the halt.
 */
#include "features/mini_games/mini_game_gameplay_controller.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/mini_games/mini_game_popups.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "level/core/gameplay_controller.h"
#include "level/core/level_base.h"
#include "level/core/multiple_level_manager.h"
#include "menu/ui_manager.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"

namespace Game {

COMPONENT(MiniGameGameplayController)

using Engine::Dispatch;
using UI::MiniGameScreens;

namespace {

/// The board that was played last still stands where the game's scene comes. The next level builds its own.
void PutAwayLastBoard() {
  // Any link of this chain may be missing, and then there is no board to put away.
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  const auto* levels = gameplay ? gameplay->GetMultipleLevelManager() : nullptr;
  if (LevelBase* last = levels ? levels->CurrentLevel() : nullptr) last->Self().SetActive(false);
}

}  // namespace

// The level

void MiniGameLevel::OnCreate() {
  Listen<ConsumableEarnedGiven>([this] {
    if (IsRunning()) ShowTickets(true);
  });
}

void MiniGameLevel::ShowTickets(bool withAnimation) const {
  // The level is built below the controller, which itself stands below the manager, so the search
  // upwards finds it.
  const auto* manager = Self().GetInParents<BaseMiniGameEventManager>();
  Dispatch<MiniGameVisualTicketAmountChanged>(manager->GetVisualTicketCount(), withAnimation);
}

// Who runs it

void MiniGameGameplayController::OnCreate() {
  Listen<MiniGameUIProvided>(&MiniGameGameplayController::OnUIProvided);
  Listen<MiniGameExitRequested>(&MiniGameGameplayController::OnExitRequested);
  // The menu forgets what waits for its turn when a level begins.
  Listen<Common::AppStateChanged>([this](AppState, AppState now) {
    if (now == AppState::Gameplay) isWaitingForUI = false;
  });
}

BaseMiniGameEventManager& MiniGameGameplayController::Manager() const {
  return *Self().GetInParents<BaseMiniGameEventManager>();
}

void MiniGameGameplayController::StartLevel() {
  if (isGameplayActive) return;
  if (!level) {
    // Built once and kept by reference; later starts reuse it until Dispose clears it.
    level = levelTemplate.Build<MiniGameLevel>(&Self(), false);
    if (!level) throw std::runtime_error("it has no level");
  }
  // Set before the screen is queued, so that its report is expected however soon it comes.
  isWaitingForUI = true;
  UI::EnqueuePopupToMenuProcessQueue(Manager().Identity().MenuProcessPriority,
                                     MiniGameScreens::Of(Manager().MiniGameType()).gameplay);
}

void MiniGameGameplayController::OnUIProvided(MiniGameType game) {
  // The exchange lets one request start one level: a screen that reports again, say when it is
  // seen anew, finds the flag cleared. A report for another game returns earlier and leaves the
  // flag as it is.
  if (game != Manager().MiniGameType() || !std::exchange(isWaitingForUI, false)) return;
  isGameplayActive = true;
  UI::UIManager::HideAllMenuElements();
  if (const std::string played = Music(); !played.empty())
    MusicController::SetCurrentMenuAudioData(FindAudioData(played));
  PutAwayLastBoard();
  level->Self().SetActive(true);
  level->StartLevel();
}

void MiniGameGameplayController::HaltLevel() {
  // The screen is still in the queue. It is taken out by its name, and since no level runs yet,
  // the next check returns without any halt signal.
  if (std::exchange(isWaitingForUI, false))
    Dispatch<UI::RemoveMenuProcess>(
        std::string(Engine::NameOf(MiniGameScreens::Of(Manager().MiniGameType()).gameplay)), true);
  // Cleared before the signals below go out, so a listener that calls back into HaltLevel returns
  // here and the halt is told once.
  if (!std::exchange(isGameplayActive, false)) return;
  if (level && level->Self().IsActive()) {
    level->HaltLevel();
    level->Self().SetActive(false);
  }
  MusicController::SetCurrentMenuAudioData(nullptr);
  Dispatch<MiniGameLevelHalt>();
  // Sent last, when the level is off and the menu's music is back; the floating button refreshes
  // on it.
  Dispatch<MiniGameEventHaltToMenu>(Manager().MiniGameType());
}

void MiniGameGameplayController::Dispose() {
  // A running level is halted before it is destroyed, so it can still save what it needs.
  HaltLevel();
  if (level) level->Self().Destroy();
  level = nullptr;
}

void MiniGameGameplayController::OnExitRequested() {
  if (!isGameplayActive) return;
  BaseMiniGameEventManager& manager = Manager();
  // The order of the checks decides. A completed event ends; outside the final play the level just
  // halts and can be resumed; in the final play, leaving is for good.
  if (manager.IsCurrentEventCompleted()) return manager.QuitGameplayAndTerminateEvent();
  if (!manager.IsInFinalPlay()) return HaltLevel();
  // With the default of 1 ticket to play on, 0 tickets end the event without a question, while 3
  // lead to the question with 3 to be lost.
  if (!CanPlayOn()) return manager.QuitGameplayAndTerminateEvent();
  const auto question = std::make_shared<UI::MiniGameExitConfirmationProperties>();
  question->TicketsToBeLost = TicketsLeft();
  UI::OpenScreen(MiniGameScreens::Of(manager.MiniGameType()).exitConfirmation, question);
}

}  // namespace Game
