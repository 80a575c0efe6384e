/*
 * Debug entries that show the ride's state and add wins to it. The number edited in one entry is
 * what the other sends; the manager counts each unit as a won level while a ride is on.
 */
#include "app/item_types.h"
#include "app/signals.h"
#include "engine/shell/debug_options.h"
#include "features/balloon_rise/balloon_rise_event_data.h"

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;
using Save = BalloonRiseEventSaveData;

int steps = 1;

const DebugValue state("Balloon ride", "BalloonRiseState", [] { return Save::currentState; });
const DebugValue amount("Balloon ride", "BalloonRiseSteps", steps, {.min = 1, .max = 50});
const DebugAction rise("Balloon ride", "AddBalloonRiseProgress", [] {
  Engine::Dispatch<Common::ProgressEarnedFromSR>(ProgressSignalMeta{ProgressItemType::BalloonRise, steps},
                                                 DiffInfo{});
});

}  // namespace
}  // namespace Game
