#pragma once

#include "app/diff_info.h"
#include "app/reward_data.h"

namespace Game {

/// Gives the player a reward and announces it; false when nothing was given (lives that are full). Chests aren't
/// given this way: see `GeneratePredefinedChest`.
///
/// The mark that it was given belongs into the same write, or a kill between them pays twice or never:
///   SDK::SaveManager::SaveTogether([&] { GiveReward(reward, why); GlobalSaveData::Set(SomeSaveData::claimed,
///   true); });
bool GiveReward(const RewardSignalMeta& reward, const DiffInfo& why, bool announce = true);
/// All of them; gives those that were given.
RewardSignalMetas GiveRewards(const RewardSignalMetas& rewards, const DiffInfo& why, bool announce = true);

/// What is counted alike (pieces, or minutes) stands there once, with the sum, where the first of it stood.
RewardSignalMetas MergeRewards(const RewardSignalMetas& rewards);

/// Shows at once what was given without being announced.
void AnnounceRewards(RewardSignalMetas rewards, const DiffInfo& why, bool preventAnimation);

/// Takes so many, or nothing when the player has less.
[[nodiscard]] bool Pay(ConsumableItemType type, int amount, const DiffInfo& why);

/// How a change is shown on the menu. Throws for what isn't shown there.
MenuOperationType ToMenuOperationType(ConsumableItemType type);
MenuOperationType ToMenuOperationType(ProgressItemType type);

}  // namespace Game
