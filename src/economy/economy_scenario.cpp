/*
 * Registers its debug entries through objects at namespace level, which are constructed at program
 * start without a call from elsewhere.
 */
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "economy/player_health_manager.h"
#include "engine/shell/debug_options.h"

// Lines of the debug panel for lives and for what runs for a time.

namespace Game {
namespace {

using Engine::DebugAction;
using Engine::DebugValue;

const DebugAction removeHealth("4-Consumable", "RemoveAllHealth", [] {
  // The number of lives is read once, before the first is used, so the loop ends even if a use
  // leaves the health unchanged.
  for (int lives = PlayerHealthManager::CurrentHealth(); lives > 0; --lives)
    PlayerHealthManager::UseHealthInGame({DiffReason::unknown, DiffReasonAction::unknown, {}, {}});
});

constexpr const char* Multiplier = "Multiplier Booster";
// The action below reads this when it is run, not when it is registered, so it works with the
// value set last.
int minutes = 1;
const DebugValue boosterMinutes(Multiplier, "MultBoosterMinute", minutes, {.min = 1, .step = 5});
const DebugAction addMultiplier(Multiplier, "AddMultiplierBooster", [] {
  // The amount passed here is a number of minutes, not of items.
  GiveReward(ConsumableRewardData(ConsumableItemType::MultiplierBooster, minutes, CountType::Infinite), DiffInfo());
});
const DebugAction resetMultiplier(Multiplier, "ResetMultiplierBooster",
                                  [] { GlobalSaveData::MultiplierBooster.ResetTimer(); });
// Leaves the multiplier alone, which has its own reset above.
const DebugAction endTimedBoosters(Multiplier, "RemoveTimedBoosters", [] {
  GlobalSaveData::AutoSeatBooster.ConsumeAllInfiniteDuration();
  GlobalSaveData::BonusLifeBooster.ConsumeAllInfiniteDuration();
});

}  // namespace
}  // namespace Game
