/*
 * Two debug actions move the player between the story and the seat league. Both act only in the
 * menu state, change the league through its manager, set the story's activity to match and last
 * ask for the home window to be updated.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/shell/debug_options.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/level_signals.h"
#include "level/modes/story_based_level_manager.h"

// Lines of the debug panel that lead from the story to the league and back.

namespace Game {
namespace {

using Engine::DebugAction;

constexpr const char* Category = "Seat League";

GameplayController* OnMenu() {
  return AppManager::CurrentAppState() == AppState::Menu ? AppManager::GetManager<GameplayController>() : nullptr;
}

const DebugAction start(Category, "StartLeague", [] {
  auto* gameplay = OnMenu();
  if (!gameplay) return;
  Engine::Dispatch<StartLeagueFromCheat>();
  gameplay->GetSeatLeagueManager()->ManageActivity(SeatLeagueStartReason::AllLevelsCompleted);
  // ManageActivity may open nothing, for instance before the start date, so the story is switched
  // off only if there really is a league.
  gameplay->GetStoryBasedLevelManager()->SetActivity(!gameplay->GetSeatLeagueManager()->Active());
  Engine::Dispatch<RequestHomeWindowUpdate>();
});

const DebugAction finish(Category, "FinishLeague", [] {
  auto* gameplay = OnMenu();
  if (!gameplay || !gameplay->GetSeatLeagueManager()->Active()) return;
  auto* story = gameplay->GetStoryBasedLevelManager();
  // With 100 story levels this saves 101, one past the total.
  GlobalSaveData::Level.SetLevel(story->TotalLevelCount() + 1);
  gameplay->GetSeatLeagueManager()->HaltLeague();
  story->SetActivity(true);
  Engine::Dispatch<RequestHomeWindowUpdate>();
});

}  // namespace
}  // namespace Game
