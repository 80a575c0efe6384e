/*
 * Keeps the pay of a won level in saved fields until it is claimed, then turns it into gold and
 * league crowns. A successful finish goes through Keep, and Take empties the fields again, called
 * by the success popup with a multiplier or by the way back to the menu with 1. As claiming zeroes
 * what it pays, a later call finds nothing and returns false.
 */
#include "level/win_reward.h"

#include <algorithm>
#include <limits>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/league/seat_league_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(WinRewardSaveData)
COMPONENT(WinReward)

using Save = WinRewardSaveData;
using SDK::SaveManager;

namespace {

// The saved crowns are emptied before the league is checked, so crowns won without a counting
// league are dropped, not kept for a later one.
void GiveCrowns(int times, const DiffInfo& why) {
  const int crowns = std::exchange(Save::crowns, 0);
  SaveManager::SaveField(&Save::crowns);
  // A league that has ended during the level still counts it.
  const bool counts =
      SeatLeagueSaveData::Status == LeagueStatus::Started || SeatLeagueSaveData::Status == LeagueStatus::Ended;
  if (crowns <= 0 || !counts) return;
  // With the remote switch off, crowns are paid once even when the gold is multiplied.
  const int more = SeatLeagueRemoteConfig::SeatLeagueRvDoubleCrownsButton ? std::max(1, times) : 1;
  const int boosted = crowns * more * MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount();
  Engine::Dispatch<Common::ProgressEarned>(ProgressSignalMeta{ProgressItemType::Crown, boosted}, why);
}

}  // namespace

void WinReward::OnCreate() {
  // It is told inside the write that counts the level as won.
  Listen<Common::GameplayFinishedCompletely>([](const LevelResultDataContainer& result) {
    if (result.isSuccess) Keep(result);
  });
  Listen<Common::GetReadyBeforeReturnToMenu>([] { Take(1); });
}

void WinReward::Keep(const LevelResultDataContainer& result) {
  const auto* level =
      AppManager::GetManager<GameplayController>()->GetMultipleLevelManager()->CurrentLevelController();
  const LevelPay pay = level ? level->WinPay() : LevelPay();
  SaveManager::SaveTogether([&] {
    // Pays out an unclaimed earlier win before the fields are overwritten. It has to run first,
    // because the reason it gives is built from the old level's id and index.
    Take(1);
    Save::gold = std::max(0, pay.gold);
    Save::crowns = pay.crowns;
    Save::levelId = result.levelId;
    Save::levelIndex = result.levelIndex;
    Save::isEpisode = result.gameBaseType == GameBaseType::SeriesBased;
    SaveManager::SaveClass<Save>();
  });
}

bool WinReward::Take(int times, bool isRewarded) {
  if (Save::gold <= 0 && Save::crowns <= 0) return false;
  using How = DiffReasonAction;
  const DiffInfo why =
      Save::isEpisode
          ? DiffInfo{DiffReason::episode_end, isRewarded ? How::episode_end_rewarded_claim : How::episode_end_next,
                     Save::levelId, Save::levelIndex}
          : DiffInfo{DiffReason::level_end, isRewarded ? How::level_end_rewarded_claim : How::level_end_next,
                     Save::levelId, Save::levelIndex};
  SaveManager::SaveTogether([&] {
    // Counted in 64 bits: 1,500,000,000 coins taken twice make 3,000,000,000, which the next step
    // cuts to the largest int. A multiplier below 1 counts as 1.
    const std::int64_t amount = static_cast<std::int64_t>(std::exchange(Save::gold, 0)) * std::max(1, times);
    SaveManager::SaveField(&Save::gold);
    const int given = static_cast<int>(std::min<std::int64_t>(amount, std::numeric_limits<int>::max()));
    if (given > 0) GiveReward(ConsumableRewardData(ConsumableItemType::Gold, given), why);
    GiveCrowns(times, why);
  });
  return true;
}

}  // namespace Game
