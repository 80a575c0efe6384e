/*
 * Chooses the rewards of the day, remembers what was claimed and grants it. A day is a list of
 * entries: entry 0 is the free gift and entry n + 1 is link n. PickDay chooses the list and
 * RefreshOnNewDay resets the saved state to fit it, so they run in that order, both after the
 * remote config loads and at midnight. The free gift comes back after a cooldown, which a task
 * waits out, while links are claimed when DailyChainRewardClaimed arrives.
 */
#include "features/daily_chain/daily_chain_reward_manager.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "events/framework/event_times.h"
#include "features/daily_chain/daily_chain_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(DailyChainRewardManager)
RECORD(DailyChainRewardItemData)
RECORD(DailyChainRewardData)
DATA_ASSET(DailyChainRewardsDefaults)
REMOTE_CLASS(DailyChainRewardRemoteConfig)
SAVED_CLASS(DailyChainRewardSaveData)

using Config = DailyChainRewardRemoteConfig;
using Save = DailyChainRewardSaveData;
using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;

// Days

void DailyChainRewardManager::PickDay() {
  const bool multiplied = MultiplierBoosterManager::IsGivenForTime();
  DailyChainRewardDays days;
  const std::string& remote =
      multiplied ? Config::DailyChainRewardConfigWithMultBoosterJson : Config::DailyChainRewardConfigJson;
  // The defaults step in when the remote text is empty, can't be read or holds no days.
  if ((remote.empty() || !Engine::FromJsonText(remote, days) || days.empty()) && dailyChainRewardsDefaults)
    days = multiplied ? dailyChainRewardsDefaults->configWithMultBooster : dailyChainRewardsDefaults->config;
  const auto weekday = static_cast<std::size_t>(TimeManager::GetSystemTime().DayOfWeek());
  // Shorter lists repeat within the week: with 3 days, weekday 5 takes day 2. Without any days,
  // today has no rewards.
  today = days.empty() ? DailyChainRewardData() : days[weekday % days.size()];
}

void DailyChainRewardManager::RefreshOnNewDay() {
  const DateTime date = TimeManager::GetSystemTime().Date();
  // Resets once per date. A clock set back to an earlier day resets nothing either.
  if (Save::CurrentDate >= date) return;
  Save::CurrentDate = date;
  Save::NextFreeRewardAvailableDate = DateTime::Min;
  Save::IsFreeRewardClaimedToday = false;
  // Sized by today's entries, which is why the day must be picked before.
  Save::ClaimedRewards.assign(today.rewards.size(), false);
  SaveManager::SaveClass<Save>();
  // The gift is there already. A task still waiting would see the early date and announce it a
  // second time.
  freeGiftTimer.Stop();
  Dispatch<DailyChainRewardRefreshed>();
}

bool DailyChainRewardManager::CorrectTimes() {
  bool isChanged = TimeManager::LimitFromNow(Save::NextFreeRewardAvailableDate,
                                             Engine::TimeSpan::Seconds(Config::FreeGiftCooldown));
  // The day that was begun may be tomorrow's, by another zone: it isn't given twice. A later one was never here.
  if (Save::CurrentDate > EventTimes::NextMidnight()) {
    // Only the date is moved, so the claims stay and RefreshOnNewDay won't reset them today.
    Save::CurrentDate = TimeManager::GetSystemTime().Date();
    isChanged = true;
  }
  if (isChanged) SaveManager::SaveClass<Save>();
  return isChanged;
}

void DailyChainRewardManager::OnRemoteConfigLoaded() {
  // First, because a saved date far ahead would make RefreshOnNewDay return early day after day.
  CorrectTimes();
  PickDay();
  RefreshOnNewDay();
}

void DailyChainRewardManager::Initialize() {
  Listen<DailyChainRewardClaimed>(&DailyChainRewardManager::OnLinkPaid);
  Listen<Midnight>([this] {
    PickDay();
    RefreshOnNewDay();
  });
  Listen<UserBackToThePast>([this] {
    // When no time had to be corrected, the running timer still fits.
    if (!CorrectTimes()) return;
    StartFreeGiftTimer();
    Dispatch<DailyChainRewardRefreshed>();
  });
  Dispatch<AddUnlockable>(this);
  StartFreeGiftTimer();
}

// What there is

const std::vector<RewardData>& DailyChainRewardManager::Entry(int index) const {
  // Static, so the reference returned for a day without rewards stays valid.
  static const std::vector<RewardData> none;
  const std::size_t count = today.rewards.size();
  // Wraps round: with 5 entries, index 5 gives entry 0.
  return count == 0 ? none : today.rewards[static_cast<std::size_t>(index) % count].items;
}

// The free gift is no link: 6 entries make 5 links, and none make 0 instead of -1.
int DailyChainRewardManager::LinkCount() const { return std::max(0, static_cast<int>(today.rewards.size()) - 1); }

bool DailyChainRewardManager::IsFreeRewardAvailable() {
  // Two seconds of grace: a gift due in 1 second can be taken now.
  return Save::NextFreeRewardAvailableDate < TimeManager::GetSystemTime().AddSeconds(2);
}

DateTime DailyChainRewardManager::GetNextAvailableFreeRewardVisualDate() {
  // A gift due at 02:00 counts down to midnight, as the new day makes it available anyway.
  return std::min(Save::NextFreeRewardAvailableDate, TimeManagerHelper::GetMidnight(TimeManager::GetSystemTime()));
}

bool DailyChainRewardManager::IsAnyRewardClaimedToday() {
  const auto& links = Save::ClaimedRewards;
  // The gift has its own flag, since its date may pass again within the same day.
  return Save::IsFreeRewardClaimedToday || std::find(links.begin(), links.end(), true) != links.end();
}

// Claims

DiffInfo DailyChainRewardManager::Why(int step) {
  return {DiffReason::daily_chain, DiffReasonAction::daily_chain_claimed, "8888", step};
}

void DailyChainRewardManager::Grant(int entry, int step) const {
  // The entry picks the rewards, while the step only goes into the reason: link 0 is entry 1 with
  // step 0.
  for (const RewardData& reward : Entry(entry)) GiveReward({reward, RewardPlace}, Why(step));
}

bool DailyChainRewardManager::ClaimFreeReward() {
  if (!IsFreeRewardAvailable() || today.rewards.empty()) return false;
  // The next date, the flag and the rewards go through one SaveTogether. The signal follows, so
  // its listeners already read the new date.
  SaveManager::SaveTogether([this] {
    Save::NextFreeRewardAvailableDate = TimeManager::GetSystemTime().AddSeconds(Config::FreeGiftCooldown);
    Save::IsFreeRewardClaimedToday = true;
    SaveManager::SaveClass<Save>();
    Grant(0, 0);
  });
  Dispatch<DailyChainFreeRewardClaimed>();
  StartFreeGiftTimer();
  return true;
}

void DailyChainRewardManager::OnLinkPaid(int link) {
  // Bounded by LinkCount, as the saved flags can be one longer than the chain.
  EventClaims::Claim(Save::ClaimedRewards, link, LinkCount(), [&] { Grant(link + 1, link); });
}

void DailyChainRewardManager::StartFreeGiftTimer() {
  // Stops the old task first, so two never wait side by side.
  freeGiftTimer.Stop();
  if (!IsFreeRewardAvailable()) freeGiftTimer = StartTask(WaitForFreeGift());
}

Engine::Task<> DailyChainRewardManager::WaitForFreeGift() {
  while (Save::NextFreeRewardAvailableDate >= TimeManager::GetSystemTime()) co_await Engine::UnscaledSeconds(1);
  // Sent once the date has truly passed, without the grace above. The loop reads the saved date
  // every second, so a changed one counts at the next look.
  Dispatch<DailyChainFreeRewardRefreshed>();
}

}  // namespace Game
