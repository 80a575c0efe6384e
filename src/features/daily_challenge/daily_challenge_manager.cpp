/*
 * Ties the days of the month to play, rewards, unlocking and the menu mark. A start signal sets
 * the current day and dispatches the gameplay; the level controller's events bring back the
 * outcome, which is saved for that day and may make a monthly reward due. LastPlayingLevel holds
 * the day while its level runs, so a game closed midway can be booked as a loss. Progress lives in
 * static save data, and the config helper has to be initialised before levels or rewards are asked
 * for.
 */
#include "features/daily_challenge/daily_challenge_manager.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/chests.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_level_controller.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "features/daily_challenge/daily_challenge_start_config.h"
#include "level/level_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(DailyChallengeManager)

using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Config = DailyChallengeConfigHelper;
using Remote = DailyChallengeRemoteConfig;
using Save = DailyChallengeSaveData;
using State = DailyChallengeLevelState;

namespace {

constexpr DiffInfo Claimed() {
  return {DiffReason::daily_challenge, DiffReasonAction::daily_challenge_claimed, {}, {}};
}

DateTime Today() { return TimeManager::GetSystemTime().Date(); }
// From the 14th, AddDays(1 - 14) goes back 13 days to the 1st. The time of day is dropped because
// the result's Unix seconds are the key under which given rewards are kept.
DateTime FirstOfMonth(DateTime day) { return day.Date().AddDays(1 - day.Day()); }
int DaysIn(DateTime month) { return DateTime::DaysInMonth(month.Year(), month.Month()); }

int CompletedIn(DateTime month) { return DailyChallengeSaveHelper::CountInMonth(month, {State::Completed}); }

/// Reached, and not given yet. Targets may have moved meanwhile, so those that were given are counted: they were
/// the first ones of the month.
bool IsDue(const DailyChallengeRewardData& reward, DateTime month) {
  const auto* given = Save::ClaimedRewardsByYearMonth.Find(month.UnixSeconds());
  const int days = DaysIn(month), target = reward.TargetIn(days);
  const auto& rewards = Config::RewardsList();
  // Counts the rewards with smaller targets. With targets 5, 10 and 20 and two given, the third
  // has two before it, 2 >= 2, and is due at 20 wins. The second has one before it and is not due
  // again, even if its target moves to 12.
  const auto earlier = std::count_if(rewards.begin(), rewards.end(),
                                     [&](const auto& other) { return other.TargetIn(days) < target; });
  return target <= CompletedIn(month) && (!given || earlier >= std::ssize(*given));
}

bool IsRewardDue(DateTime month) {
  const auto& rewards = Config::RewardsList();
  return std::any_of(rewards.begin(), rewards.end(), [&](const auto& reward) { return IsDue(reward, month); });
}

}  // namespace

// Locked or not

FeatureUnlock DailyChallengeManager::Unlocking() const {
  return {Save::unlocked, Remote::DailyChallengeAvailable, Remote::DailyChallengeUnlockCondition};
}

int DailyChallengeManager::DailyChallengeUnlockLevel() {
  // Parsed at each call, so a changed remote condition counts at once.
  return UnlockConditionsToBeOrd::FromJson(Remote::DailyChallengeUnlockCondition)
      .AmountOf(UnlockConditionType::StoryLevel);
}

void DailyChallengeManager::OnUnlocked() {
  Save::UnlockDate = Save::MaxPlayableDate = Today();
  SaveManager::SaveClass<Save>();
  NotifyNavigation();
}

// The start, and every day

void DailyChallengeManager::OnCreate() {
  currentLevelDate = Today();
  Listen<StartDailyChallengeLevel>(&DailyChallengeManager::OnStartLevel);
  Listen<GameIsClosedOrCrashedOnGameplay>([] { OnClosedOnGameplay(); });
  Listen<Midnight>(&DailyChallengeManager::OnMidnight);
  Listen<CheckRewardsAfterLevelsUpdatedFromSR>([] {
    if (const auto month = GetClaimable()) ClaimReward(*month);
  });
  const auto notify = [this] {
    // While the feature is locked a request gets no answer at all; NotifyNavigation itself would
    // send false.
    if (!Locked()) NotifyNavigation();
  };
  Listen<UI::CheckNavigationItemNotifications>(notify);
  Listen<RequestNotifyDailyChallengeNavigationItem>(notify);
}

void DailyChallengeManager::OnRemoteConfigLoaded() {
  // An unavailable feature is locked, and none of its config or saved state is prepared.
  if (!Available()) return Lock();
  if (!dailyChallengeData) return;
  Config::Initialize(*dailyChallengeData);
  // Gives a new save one unclaimed entry for each reward. Positions count from 1, as in
  // ClaimReward.
  if (Save::RewardsClaimStatus.Size() == 0)
    for (std::size_t i = 1; i <= Config::RewardsList().size(); ++i)
      Save::SetRewardClaimedStatus(static_cast<int>(i), false);
  // Has to come before LastActiveDay is overwritten, or a new day could not be told from the old
  // one here.
  if (!Save::IsToday(Save::LastActiveDay)) Save::IsDailyChallengeTodayShown = false;
  Save::LastActiveDay = Today();
  NotifyNavigation();
  SaveManager::SaveClass<Save>();
}

void DailyChallengeManager::Initialize() {
  if (auto* level = AppManager::GetManager<DailyChallengeLevelController>()) {
    Listen(level->LevelStarted, [this] {
      // Written as soon as the level starts, for OnClosedOnGameplay to find if the level never
      // reaches its end.
      Save::LastPlayingLevel = currentLevelDate.Date().UnixSeconds();
      SaveManager::SaveField(&Save::LastPlayingLevel);
    });
    Listen(level->LevelFinished, &DailyChallengeManager::OnLevelEnded);
    // A halted level counts as lost for its day.
    Listen(level->LevelHalted, [this] { OnLevelEnded(false); });
  }
  playOnLimitBefore = Remote::DailyChallengePlayOnRV;
  replayLimitBefore = Remote::DailyChallengeReplayLevelRvDailyLimit;
  Dispatch<AddUnlockable>(this);
}

void DailyChallengeManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  // The exchange passes the old limit on and keeps the new one: if a limit goes from 3 to 5 and
  // then to 4, the two calls receive 3 and then 5.
  Save::ChangeLimits(std::exchange(playOnLimitBefore, Remote::DailyChallengePlayOnRV),
                     std::exchange(replayLimitBefore, Remote::DailyChallengeReplayLevelRvDailyLimit));
}

void DailyChallengeManager::OnMidnight() {
  Config::UpdateLevelOrderList();
  Save::IsDailyChallengeTodayShown = false;
  SaveManager::SaveField(&Save::IsDailyChallengeTodayShown);
  NotifyNavigation();
}

void DailyChallengeManager::OnDestroy() {
  Save::LastActiveDay = Today();
  Config::Dispose();
}

void DailyChallengeManager::NotifyNavigation() const {
  const State today = Save::GetDailyChallengeLevelState(Today());
  const bool isTodayPlayed = today == State::Completed || today == State::Failed;
  const int days = DaysIn(Today());
  // On the last day of the month the mark stays while any day is unplayed, even if today's level
  // is done: with 29 of 30 days played, 29 < 30 still holds.
  const bool isLastChance = Today().Day() == days && DailyChallengeSaveHelper::CountInMonth(
                                                         Today(), {State::Completed, State::Failed}) < days;
  const bool show =
      Available() && !Locked() && ((!isTodayPlayed && !Save::IsDailyChallengeTodayShown) || isLastChance);
  // Sent in both cases, since false is what takes the mark away.
  Dispatch<UI::NotifyNavigationItem>(NavigationIndex, show);
}

// Levels

DailyLevelInfo DailyChallengeManager::GetNextLevelInfo(DateTime day) const {
  const auto& landing = Config::LandingLevelOrderList();
  // Landing levels come before the monthly list. A day that already has an index keeps its level;
  // another takes the next in line. With five landing levels and two landing days played, a new
  // day gets index 2, the third level; after five the monthly list takes over.
  const int own = Save::GetLandingLevelIndex(day, landing.size());
  const auto next = static_cast<std::size_t>(own >= 0 ? own : std::max(0, Save::LandingPlayedDays));
  if (next < landing.size()) return landing[next];
  const auto& month = Config::LevelOrderList();
  // The list wraps round: with 28 levels the 30th gives 29 % 28 = 1, the second level. The check
  // for an empty list also keeps the modulo from dividing by zero.
  return month.empty() ? DailyLevelInfo() : month[static_cast<std::size_t>(day.Day() - 1) % month.size()];
}

int DailyChallengeManager::GetTotalCompletedLevelsInCurrentMonth() { return CompletedIn(Today()); }

void DailyChallengeManager::OnStartLevel(const std::string& from, const DateTime& day,
                                         const std::vector<BoosterType>& boosters) {
  const auto has = [&](BoosterType type) {
    return std::find(boosters.begin(), boosters.end(), type) != boosters.end();
  };
  // Must be set before the dispatch, because the level controller reads the level and its day back
  // from here.
  currentLevelDate = day;
  Save::AddLanding(day, Config::LandingLevelOrderList().size());
  Dispatch<StartGameplay>(MakeStartConfig<DailyChallengeGameplayStartConfig>(
      day, GameplayStartConfig::Options{.startedFrom = from,
                                        .withBonusLifeBooster = has(BoosterType::BonusLife),
                                        .withAutoSeatBooster = has(BoosterType::AutoSeat)}));
}

void DailyChallengeManager::OnLevelEnded(bool won) {
  SaveManager::SaveTogether([&] {
    // Saved before rewards are looked for, since those count the completed days, this one
    // included. The day is the one that was started, not today, so a level played past midnight
    // still counts for its own day.
    Save::SetDailyChallengeLevelState(currentLevelDate, won ? State::Completed : State::Failed);
    if (const auto month = GetClaimable()) ClaimReward(*month);
    Save::LastPlayingLevel = 0;
    SaveManager::SaveField(&Save::LastPlayingLevel);
  });
}

void DailyChallengeManager::OnClosedOnGameplay() {
  // Zero means that no daily level was running, so there is nothing to book as lost.
  if (GlobalSaveData::LastGameBaseType != GameBaseType::DailyChallenge || Save::LastPlayingLevel == 0) return;
  Save::SetDailyChallengeLevelState(DateTime::FromUnixSeconds(Save::LastPlayingLevel), State::Failed);
  Save::LastPlayingLevel = 0;
  SaveManager::SaveField(&Save::LastPlayingLevel);
}

// Rewards

std::optional<DateTime> DailyChallengeManager::GetClaimable() {
  // This month goes first. Only one month is returned, so if both have something due, the earlier
  // one waits for a later call.
  const DateTime month = FirstOfMonth(Today());
  // Its last day may have been won after midnight.
  for (const DateTime candidate : {month, month.AddMonths(-1)})
    if (IsRewardDue(candidate)) return candidate;
  return {};
}

void DailyChallengeManager::ClaimReward(DateTime month) {
  if (!IsRewardDue(month)) return;
  SaveManager::SaveTogether([&] {
    const auto& rewards = Config::RewardsList();
    // Collected aside, because IsDue compares with the number already given. Appended at once, the
    // first of two rewards with target 5 would make the second find 0 earlier against 1 given, and
    // it would be skipped.
    std::vector<int> given;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
      if (!IsDue(rewards[i], month)) continue;
      Save::SetRewardClaimedStatus(static_cast<int>(i) + 1, true);
      given.push_back(rewards[i].TargetIn(DaysIn(month)));
      // Passes the reward's target, not the number of days won: with 7 wins, a reward for 5 looks
      // for its special extras under 5.
      Give(rewards[i], given.back(), DaysIn(month));
    }
    auto& all = Save::ClaimedRewardsByYearMonth[month.UnixSeconds()];
    all.insert(all.end(), given.begin(), given.end());
    SaveManager::SaveClass<Save>();
  });
}

void DailyChallengeManager::Give(const DailyChallengeRewardData& reward, int completed, int daysOfMonth) {
  if (reward.IsChest()) {
    // A copy, because the extras are added to it; adding them to the config's own list would make
    // every later chest larger.
    std::vector<RewardData> slots = reward.chestRewardData;
    if (const auto* special = Config::FindSpecialRewards(completed, daysOfMonth)) {
      slots.insert(slots.end(), special->chestRewardData.begin(), special->chestRewardData.end());
      Save::FirstSessionGivenRewardCount = special->targetLevel;
    }
    ChestManager::GiveChest({{std::move(slots), "DailyChallenge/DailyChallengeGifts"}, *reward.chestType},
                            Claimed());
  } else if (reward.rewardData && GiveReward(*reward.rewardData, Claimed())) {
    // Runs only if GiveReward reported success, while the signal below is sent once for each
    // reward in either case.
    Dispatch<InstantRunRewards>();
  }
  Dispatch<DailyChallengeRewardClaimed>();
}

// The album

bool DailyChallengeManager::Earns(CollectionElementUnlockType type) const {
  return Available() && (type == CollectionElementUnlockType::DailyChallenge ||
                         type == CollectionElementUnlockType::DailyChallengeFinish);
}

// The type is ignored, so both types that Earns accepts get the same list. If position 1 is
// claimed and 2 is not, the result is just "1".
std::vector<std::string> DailyChallengeManager::ReachedGoals(CollectionElementUnlockType) const {
  std::vector<std::string> claimed;
  for (const auto& [position, isClaimed] : Save::RewardsClaimStatus)
    if (isClaimed) claimed.push_back(std::to_string(position));
  return claimed;
}

}  // namespace Game
