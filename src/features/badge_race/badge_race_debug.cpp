/*
 * Puts the saved state, rank and multiplier under "Hat race" in the debug options, with two
 * actions that step the multiplier. The manager is looked up inside each lambda that needs it.
 */
#include "app/app_manager.h"
#include "engine/shell/debug_options.h"
#include "features/badge_race/badge_race_event_manager.h"

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;
using Save = BadgeRaceSaveData;

BadgeRaceEventManager& Manager() { return *AppManager::GetManager<BadgeRaceEventManager>(); }

const DebugValue state("Hat race", "BadgeRaceState", [] { return Save::CurrentState; });
const DebugValue rank("Hat race", "BadgeRaceRank",
                      [] { return Manager().BadgeRaceTournamentManager().GetPlayerRank(); });
const DebugValue times("Hat race", "BadgeRaceMultiplier", [] { return Save::GetCurrentMultiplier(); });
const DebugAction up("Hat race", "IncreaseBadgeRaceMultiplier", [] { Manager().IncreaseMultiplier(1); });
// Passes the same clamp as a win: at index 0 it stays at 0.
const DebugAction down("Hat race", "DecreaseBadgeRaceMultiplier", [] { Manager().IncreaseMultiplier(-1); });

}  // namespace
}  // namespace Game
