/*
 * Gathers prices, payment, advertisement checks and text parameters for playing a day again, so
 * that the places offering it follow the same rules. It keeps no state: prices and limits come
 * from the remote config, usage from the save data and gold from the global save. CanPurchaseReply
 * and TryPurchase both go through ReplayPrice, so the check and the payment use the same amount.
 */
#include "features/daily_challenge/daily_challenge_ui_helper.h"

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/remote_config.h"
#include "app/rewards.h"
#include "app/time_manager.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_save_data.h"

namespace UI {

using Game::DiffInfo;
using Game::DiffReason;
using Action = Game::DiffReasonAction;
using Remote = Game::DailyChallengeRemoteConfig;
using Save = Game::DailyChallengeSaveData;

int DailyChallengeUIHelper::ReplayPrice(bool isCurrentDay) {
  return isCurrentDay ? Remote::DailyChallengeTodayReplayLevelCoin : Remote::DailyChallengeOldReplayLevelCoin;
}

bool DailyChallengeUIHelper::CanPurchaseReply(bool isCurrentDay) {
  return Game::GlobalSaveData::Gold.CanUse(ReplayPrice(isCurrentDay));
}

bool DailyChallengeUIHelper::TryPurchase(bool isReplay, bool isCurrentDay) {
  // A replay outranks the day when the reason is chosen, while the price depends on the day alone.
  const Action action = isReplay       ? Action::daily_challenge_replay_by_coin
                        : isCurrentDay ? Action::daily_challenge_replay_unknown_by_coin
                                       : Action::daily_challenge_replay_old_by_coin;
  return Game::Pay(Game::ConsumableItemType::Gold, ReplayPrice(isCurrentDay),
                   DiffInfo{DiffReason::daily_challenge, action, {}, {}});
}

bool DailyChallengeUIHelper::IsRewardedButtonCanActive() {
  // A limit below 1 turns the offer off, even where a countdown would be shown.
  if (Remote::DailyChallengeReplayLevelRvDailyLimit < 1) return false;
  // With the countdown setting on, the button stays active although nothing may be left or the
  // interval still runs. Otherwise a use must remain and the interval must be over.
  return Game::RemoteConfig::RvDailyLimitShowCountdown ||
         (Save::GetRemainingReplayByRVLimit() > 0 &&
          Save::IsInDailyChallengeReplayRvInterval(Remote::DailyChallengeReplayRvDailyLimitMinutes));
}

// Passes on the real remaining count, unlike the interval check in the save data, so the receiver
// can judge limit and interval together.
Game::RvUsageData DailyChallengeUIHelper::GetRvUsageData() {
  const int remaining = Save::GetRemainingReplayByRVLimit();
  return {Save::LastFreeReplayDailyRvUsageTime, remaining, Remote::DailyChallengeReplayRvDailyLimitMinutes};
}

DiffInfo DailyChallengeUIHelper::GetSkipItDiffInfo(bool isReplay, bool isCurrentDay) {
  const Action action = isReplay       ? Action::daily_challenge_replay_by_skip_it
                        : isCurrentDay ? Action::daily_challenge_replay_old_by_skip_it
                                       : Action::daily_challenge_replay_unknown_by_skip_it;
  return {DiffReason::daily_challenge, action, {}, {}};
}

// The names must match the placeholders in the localised term. The fifth of a month gives "5" for
// the day, without a leading zero.
std::vector<std::pair<std::string, std::string>> DailyChallengeUIHelper::DateParameters(Engine::DateTime day) {
  return {{"DAILY_CHALLENGE_MONTH", Game::TimeManagerHelper::GetCurrentAbbreviationOfMonthAsString(day.Month())},
          {"DAILY_CHALLENGE_DAY", std::to_string(day.Day())}};
}

}  // namespace UI
