/*
 * Supplies the floating menu button of a mini-game with its data and keeps it up to date. The
 * provider holds just the type of the game and looks up the manager on each call, so a game
 * without one yields no button rather than an error. CheckCanShow comes first;
 * EvaluateFloatingData and BuildNotifier then read the status, the end time and the tickets from
 * the manager. Subscribe turns signals about the game, its lock and its tickets into
 * OnDataChanged.
 */
#include "features/mini_games/mini_game_floating_button.h"

#include "app/game_event_types.h"
#include "app/screen_id.h"
#include "app/time_manager.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/mini_games/mini_game_screens.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

COMPONENT(MiniGameEventFloatingButton)

using Game::MiniGameEventStatus;
using Game::MiniGameType;

Game::BaseMiniGameEventManager* MiniGameEventDataProvider::Manager() const { return FindMiniGame(miniGame); }

// Two games have buttons under other names: Quillfen uses CauldronEvent and DuneRampart uses
// BrickBreakerEvent.
FloatingButtonType MiniGameEventDataProvider::ButtonType() const {
  switch (miniGame) {
    case MiniGameType::Quillfen:
      return FloatingButtonType::CauldronEvent;
    case MiniGameType::ClueHunt:
      return FloatingButtonType::ClueHuntEvent;
    case MiniGameType::DuneRampart:
      return FloatingButtonType::BrickBreakerEvent;
    case MiniGameType::SecretRecipe:
      return FloatingButtonType::SecretRecipeEvent;
    case MiniGameType::CarnivalCatch:
      return FloatingButtonType::CarnivalCatchEvent;
  }
  return FloatingButtonType::None;
}

// What it shows

bool MiniGameEventDataProvider::CheckCanShow() const {
  const auto* manager = Manager();
  // The last chance counts as well, so the button outlasts the ongoing phase.
  return manager && manager->Available() &&
         (manager->CurrentStatus() == MiniGameEventStatus::OnGoing ||
          manager->CurrentStatus() == MiniGameEventStatus::WaitingForLastChance);
}

bool MiniGameEventDataProvider::IsEarning() const {
  const auto* manager = Manager();
  return manager && manager->IsEventOnGoing() && !manager->IsCurrentEventCompleted();
}

FloatingButtonData MiniGameEventDataProvider::EvaluateFloatingData() const {
  // Needs a manager, so CheckCanShow has to hold before this is called. The last chance has an end
  // of its own, and the timer counts to that one instead.
  const bool isLastChance = Manager()->CurrentStatus() == MiniGameEventStatus::WaitingForLastChance;
  const auto end = isLastChance ? Manager()->LastChanceEndDateUTC() : Manager()->CurrentEventEndDateUTC();
  return {true, FooterData::WithTimer(end, true), BuildNotifier()};
}

NotifierData MiniGameEventDataProvider::BuildNotifier() const {
  // When all stages are won the tickets mean nothing any more, but a prize may wait.
  if (Manager()->IsCurrentEventCompleted()) return {};
  // Stage indices start at 0: with 5 stages, index 4 is the last to play and index 5 means that
  // all are won. This has to be asked before the tickets are counted.
  if (Manager()->CurrentStageIndex() >= Manager()->StageCount()) return NotifierData::Gift();
  // The number appears only when the event is ongoing and the game was entered in this cycle;
  // otherwise a plain mark stands there.
  if (!Manager()->IsEventOnGoing() || !Manager()->EnteredGameplayThisCycle()) return NotifierData::Badge();
  return NotifierData::WithCount(Manager()->GetVisualTicketCount());
}

int MiniGameEventDataProvider::GetUnlockLevel() const {
  // Level 0 stands for a game that is missing or not available.
  return Manager() && Manager()->Available() ? Manager()->GetUnlockLevel() : 0;
}

bool MiniGameEventDataProvider::WillBeThere() const {
  const auto* queue = Game::AppManager::GetManager<Game::EventQueueManager>();
  // Asks the event queue whether this game's event is the active one at the current UTC time.
  return Manager() && queue &&
         queue->IsEventActive(Manager()->GameEventID(), Game::TimeManager::GetUtcTime()).isActive;
}

// What changes it

void MiniGameEventDataProvider::Subscribe() {
  const auto notify = [this](const MiniGameType& changed) {
    // The signals go to the providers of all games, so each one picks out its own type.
    if (changed == miniGame) OnDataChanged();
  };
  Listen<Game::MiniGameStateDecided>(notify);
  Listen<Game::MiniGameEventHaltToMenu>(notify);
  Listen<Common::LockChanged>([this](Game::IUnlockable* const& changed) {
    // The null check matters: Manager() may be null too, and two nulls would count as a match.
    if (changed && changed == Manager()) OnDataChanged();
  });
  // Tickets that come while the menu is seen.
  Listen<Common::ConsumableEarnedGiven>([this](const Game::RewardSignalMeta& earned) {
    if (Manager() && earned.rewardData.Is(Manager()->TicketType())) OnDataChanged();
  });
}

void MiniGameEventDataProvider::OnButtonClicked(const std::function<void()>& click) {
  // Runs even when the game has no manager; only the request to play depends on one.
  click();
  if (auto* manager = Manager()) manager->RequestGameplay();
}

}  // namespace UI
