/*
 * Adds "Seat race" entries to the debug options: two show the race's state and the player's rank,
 * one reports a won story level and one sets the saved end to now.
 */
#include "app/app_manager.h"
#include "app/time_manager.h"
#include "engine/shell/debug_options.h"
#include "features/race/race_manager.h"

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;
using Save = RaceSaveData;

const DebugValue state("Seat race", "RaceState", [] { return Save::state; });
const DebugValue rank("Seat race", "RaceRank", [] { return RaceManager::GetRank(); });
const DebugAction win("Seat race", "WinLevelForRace", [] {
  // The win takes the normal way through the manager, so it counts only while a race is on.
  if (auto* manager = AppManager::GetManager<RaceManager>())
    manager->OnGameplayFinishedCompletely({GameBaseType::StoryBased, true});
});
const DebugAction endNow("Seat race", "LetRaceTimeRunOut", [] { Save::raceEndDate = TimeManager::GetUtcTime(); });

}  // namespace
}  // namespace Game
