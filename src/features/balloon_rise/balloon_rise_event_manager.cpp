/*
 * Runs the balloon ride from joining to landing. `SetConfigInitializations` picks the stages and
 * `Initialize` then resumes a running ride and starts listening. A joined ride moves on through
 * `Win` and `Fail`, which change the shared static save data; passing the last stage leads to
 * `FinishSuccess`, and `Land` closes the ride when its end date comes. `CheckState` switches
 * between joinable and unavailable, but leaves a running or finished ride alone. Chests are
 * claimed separately from the ride's state.
 */
#include "features/balloon_rise/balloon_rise_event_manager.h"

#include <algorithm>

#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "events/framework/event_analytics.h"
#include "events/framework/event_calendar.h"
#include "events/framework/event_claims.h"
#include "events/framework/game_event_id.h"
#include "features/balloon_rise/balloon_rise_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(BalloonRiseRemoteData)
DATA_ASSET(BalloonRiseEventDefaults)
REMOTE_CLASS(BalloonRiseEventRemoteConfigs)
SAVED_CLASS(BalloonRiseEventSaveData)
COMPONENT(BalloonRiseEventManager)

using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Config = BalloonRiseEventRemoteConfigs;
using State = BalloonRiseEventState;

namespace {

constexpr EventAnalytics Analytics{"balloon_rise", "win_streak", EventJoinType::click};
DiffInfo ClaimOf(int step) { return {DiffReason::balloon_rise, DiffReasonAction::balloon_rise_claimed, "", step}; }

/// Each stage needs one more level at least.
bool IsGood(const BalloonRiseRemoteDatas& stages) {
  // The previous target. It begins at 0, so the first stage needs a target of 1 or more. Targets
  // 3, 8, 12 pass; 3, 8, 8 fail, because 8 > 8 is false.
  int before = 0;
  return !stages.empty() && std::all_of(stages.begin(), stages.end(), [&](const BalloonRiseRemoteData& stage) {
    return stage.target > std::exchange(before, stage.target);
  });
}

AllowedDays ActiveDays() { return EventUtils::SplitAllowedDays(Config::BalloonRiseEventActiveDays, ""); }

}  // namespace

void BalloonRiseEventSaveData::Save() { SaveManager::SaveClass<BalloonRiseEventSaveData>(); }

int BalloonRiseEventSaveData::AutoPopCountToday() {
  // The hour after the reset still belongs to the day before.
  const DateTime now = TimeManager::GetUtcTime();
  constexpr int Reset = TimeManagerHelper::LiveOpsEventResetHour;
  // Were the reset hour 10, then 10:59 on the 5th would count from 10:00 on the 4th, and 11:00
  // from 10:00 on the 5th.
  const DateTime dayBegan = now.Date().AddDays(now.Hour() <= Reset ? -1 : 0).AddSeconds(Reset * 3600);
  // An old count stays stored and is merely read as 0 here.
  return lastPopupAutoPopDate < dayBegan ? 0 : PopupDailyAutoPopCount;
}

int BalloonRiseEventSaveData::TargetOf(int stages) {
  // Targets are totals from the ground. With 3, 8, 12, `TargetOf(2)` is 8 and `TargetOf(5)` is
  // capped at 12, so `LevelsOf(1)` is 5 and `LevelsOf(3)` is 0.
  return stages <= 0 || currentRemoteData.empty()
             ? 0
             : currentRemoteData[static_cast<std::size_t>(std::min(stages, StageCount()) - 1)].target;
}

Game::GameEventID BalloonRiseEventManager::GameEventID() const { return Game::GameEventID::BalloonRise; }

// The start

void BalloonRiseEventManager::SetConfigInitializations() {
  // `Initialize` reaches `CheckState`, which relies on this flag, so this method has to run first.
  isInAllowedDate = static_cast<bool>(EventUtils::CheckForDaySuitabilityFromGroups(GameEventID(), ActiveDays()));
  const bool hasMultiplier = MultiplierBoosterManager::IsGivenForTime();
  const auto remote = NullableJsonParser<BalloonRiseRemoteDatas>::Parse(
      hasMultiplier ? Config::BalloonRiseConfigWithMultBoosterJson : Config::BalloonRiseConfigJson);
  // Remote stages that are missing, empty or not rising are dropped as a whole in favour of the
  // built-in ones.
  remoteDatas = remote && IsGood(*remote) ? *remote
                : hasMultiplier           ? balloonRiseEventDefaults->configWithMultBooster
                                          : balloonRiseEventDefaults->config;
  // A ride that runs gets the new stages too.
  BalloonRiseRemoteDatas stages = remoteDatas;
  // Works on a copy, so `remoteDatas` stays as configured for the next `StartEvent`.
  KeepReached(stages, Save::currentRemoteData, Save::currentCheckPointStage);
  Save::currentRemoteData = std::move(stages);
}

void BalloonRiseEventManager::Initialize() {
  // It was only over on a clock that was ahead.
  if (!GoesOn() && rideEnd.Left() > Engine::TimeSpan())
    ChangeState(Save::currentCheckPointStage < Save::StageCount() ? State::OnGoing : State::FinishSuccess);
  // Comes after the correction above, so that a revived ride is watched as well.
  if (GoesOn()) rideEnd.Watch();
  BaseEventManager::Initialize();
  // A locked event is checked later, through `OnUnlocked`.
  if (!Locked()) CheckState();
  Listen<RequestJoinBalloonRise>(&BalloonRiseEventManager::StartEvent);
  Listen<BalloonRiseEventRewardClaimed>(&BalloonRiseEventManager::ClaimReward);
  Listen<BalloonRiseEventClaimAllClicked>(&BalloonRiseEventManager::ClaimAll);
  Listen<Common::ProgressEarnedFromSR>([this](const ProgressSignalMeta& what, const DiffInfo&) {
    // `Win` tests the state each time, so surplus wins are dropped: if the ride lacks two levels
    // and five arrive, the last three do nothing.
    for (int i = 0; what.progressItemType == ProgressItemType::BalloonRise && i < what.amount; ++i) Win();
  });
}

FeatureUnlock BalloonRiseEventManager::Unlocking() const {
  return {Save::unlocked, Config::BalloonRiseEventAvailable, Config::BalloonRiseEventUnlockConditionsJson};
}

// Days

DateTime BalloonRiseEventManager::GetEventStartDate() const {
  return EventQueueUtilsHelper::CalculateEventStartDate(GameEventID(), ActiveDays());
}

DateTime BalloonRiseEventManager::GetEventFinishDate() const {
  // Without a finish from the calendar, the end is set one day from now.
  return EventUtils::CheckForDaySuitabilityFromGroups(GameEventID(), ActiveDays())
      .finish.value_or(TimeManager::GetUtcTime().AddDays(1));
}

void BalloonRiseEventManager::OnLiveOpsReset(bool checkingBackup) {
  if (ShouldCheckEvent(checkingBackup)) LookAtDay();
}

// The next ride can be joined from the next reset on. A device that slept may have heard of that one first.
void BalloonRiseEventManager::Land() {
  // Has to come first, because `CheckState` doesn't touch a ride that still goes on. If the
  // calendar still gives the end date of the ride just finished, the state stays `NotAvailable`
  // until the reset.
  ChangeState(State::NotAvailable);
  if (GetEventFinishDate() > Save::endDate) LookAtDay();
}

void BalloonRiseEventManager::LookAtDay() {
  isInAllowedDate = static_cast<bool>(EventUtils::CheckForDaySuitabilityFromGroups(GameEventID(), ActiveDays()));
  if (!Locked()) CheckState();
}

void BalloonRiseEventManager::CheckState() {
  const State now = isInAllowedDate ? State::AvailableForJoining : State::NotAvailable;
  if (!GoesOn() && now != Save::currentState) ChangeState(now);
}

// The new state is stored before the signals go out, so listeners that read the save data already
// find it.
void BalloonRiseEventManager::ChangeState(State to) {
  const State before = std::exchange(Save::currentState, to);
  Save::Save();
  Dispatch<BalloonRiseEventDataUpdated>();
  Dispatch<BalloonRiseEventStateChanged>(before, to);
}

// The ride

void BalloonRiseEventManager::StartEvent() {
  // Also stops a repeated request, since the first one has moved the state to `OnGoing`.
  if (Save::currentState != State::AvailableForJoining) return;
  SaveManager::SaveTogether([&] {
    // Replaces the former ride's stages. Together with the new flags below, this gives up chests
    // that were left closed.
    Save::currentRemoteData = remoteDatas;
    Save::currentCheckPointStage = Save::currentCheckPointProgress = Save::currentWinStreakAmount = 0;
    Save::claimedRewardCount = Save::PopupDailyAutoPopCount = 0;
    Save::ClaimedRewards.assign(remoteDatas.size(), false);
    Save::startDate = GetEventStartDate();
    Save::endDate = GetEventFinishDate();
    // The start time serves as the id under which the ride's reports are sent.
    Save::lastJointEventId = Save::startDate.UnixSeconds();
    Save::IsSuccessPopupShown = false;
    ++Save::eventJoinCount;
    ChangeState(State::OnGoing);
  });
  // The deadline needs the end date of this ride, which has only just been set.
  rideEnd.Watch();
  Dispatch<BalloonRiseEventDataUpdated>();
  SendEvent(0, 0, "start");
  Analytics.SendJoin(Save::lastJointEventId, EventJoinType::click);
}

void BalloonRiseEventManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  // The date is tested too, because the state may still be `OnGoing` for a moment after the end.
  // Neither wins nor losses count then.
  if (!IsEventOnGoing() || !CountedLevels::StoryLeagueAndSeries.Contain(result) ||
      Save::endDate < TimeManager::GetUtcTime())
    return;
  if (!result.isSuccess) return Fail();
  // Differs from `ProgressEarnedFromSR`, the signal that `Initialize` turns into wins, so `Win` is
  // called directly below.
  Dispatch<Common::ProgressEarned>(
      ProgressSignalMeta{ProgressItemType::BalloonRise, 1},
      DiffInfo{DiffReason::level_end, DiffReasonAction::level_end_next, result.levelId, result.levelIndex});
  Win();
}

void BalloonRiseEventManager::OnGameIsClosedOrCrashedOnGameplay() {
  // A counted level that was broken off is treated like a lost one.
  if (IsEventOnGoing() && CountedLevels::StoryLeagueAndSeries.ContainLast()) Fail();
}

void BalloonRiseEventManager::Win() {
  if (!IsEventOnGoing()) return;
  // With targets 3 and 8, the third win passes the first stage and sets the progress to 0; five
  // more pass the second and finish the ride with a streak of 8.
  SaveManager::SaveTogether([&] {
    ++Save::currentCheckPointProgress;
    ++Save::currentWinStreakAmount;
    // The way may have become shorter since the last start.
    if (Save::currentCheckPointStage < Save::StageCount() &&
        Save::currentCheckPointProgress >= Save::LevelsOf(Save::currentCheckPointStage))
      CompleteStage();
    // Reports a new attempt on a later stage: the first win after a loss, or a first stage that
    // took a single win. A streak that carries on past a balcony sends no new start.
    if (Save::currentWinStreakAmount == 1 && Save::currentCheckPointStage >= 1)
      SendEvent(Save::currentCheckPointStage + 1, Save::claimedRewardCount, "start");
    // Tested apart from the stage's completion, so a ride whose way was cut to the stages already
    // done finishes with the next win. The state is set directly, without a
    // `BalloonRiseEventStateChanged`.
    if (Save::currentCheckPointStage >= Save::StageCount()) {
      Save::currentState = State::FinishSuccess;
      Dispatch<BalloonRiseEventFinishSuccess>();
      Dispatch<CollectionElementFinished>(CollectionElementUnlockType::BalloonRiseFinish, 0);
    }
    Save::Save();
  });
  Dispatch<BalloonRiseEventDataUpdated>();
}

void BalloonRiseEventManager::CompleteStage() {
  // Raised before the report, which thus counts stages from 1. The streak isn't reset, and `Win`
  // does the saving.
  ++Save::currentCheckPointStage;
  Save::currentCheckPointProgress = 0;
  SendEvent(Save::currentCheckPointStage, Save::claimedRewardCount, "checkpoint", Save::currentWinStreakAmount);
  Dispatch<BalloonRiseEventStageCompleted>();
}

void BalloonRiseEventManager::Fail() {
  // Keeps the lost streak for the report. With targets 3 and 8, a loss after five wins leaves the
  // stage at 1, sets progress and streak to 0, and reports mission 2 with a streak of 5.
  const int streak = std::exchange(Save::currentWinStreakAmount, 0);
  Save::currentCheckPointProgress = 0;
  Save::Save();
  SendEvent(Save::currentCheckPointStage + 1, Save::claimedRewardCount, "fail", streak);
  Dispatch<BalloonRiseEventDataUpdated>();
}

// Chests

int BalloonRiseEventManager::UnclaimedRewardCount() const {
  int count = 0;
  for (int i = 0; i < Save::currentCheckPointStage; ++i) count += !EventClaims::IsClaimed(Save::ClaimedRewards, i);
  return count;
}

void BalloonRiseEventManager::ClaimReward(int stage) {
  // `stage` counts from 0, and the number of passed stages is the limit. The ride's state isn't
  // asked, so chests can still be opened after the finish or the landing.
  const bool isClaimed = EventClaims::Claim(Save::ClaimedRewards, stage, Save::currentCheckPointStage, [&] {
    for (const RewardData& reward : Save::currentRemoteData[static_cast<std::size_t>(stage)].rewards)
      GiveReward(RewardSignalMeta(reward, true), ClaimOf(stage + 1));
    ++Save::claimedRewardCount;
    Save::Save();
  });
  // A refused claim sends neither signals nor a report.
  if (!isClaimed) return;
  if (UnclaimedRewardCount() == 0) Dispatch<BalloonRiseEventAllAvailableRewardsAreClaimed>();
  SendEvent(stage + 1, Save::claimedRewardCount, "claimed", Save::currentWinStreakAmount);
  Dispatch<BalloonRiseEventDataUpdated>();
}

void BalloonRiseEventManager::ClaimAll() {
  RewardSignalMetas given;
  std::vector<int> opened;
  SaveManager::SaveTogether([&] {
    for (int stage = 0; stage < Save::currentCheckPointStage; ++stage)
      EventClaims::Claim(Save::ClaimedRewards, stage, Save::currentCheckPointStage, [&] {
        const auto& rewards = Save::currentRemoteData[static_cast<std::size_t>(stage)].rewards;
        // The results are gathered so that a single `RewardGiven` can announce the content of all
        // the chests after saving.
        for (auto& one : GiveRewards({rewards.begin(), rewards.end()}, ClaimOf(stage), false))
          given.push_back(std::move(one));
        opened.push_back(stage);
      });
    Save::claimedRewardCount += static_cast<int>(opened.size());
    Save::Save();
  });
  if (opened.empty()) return;
  Dispatch<Common::RewardGiven>("BalloonRiseEvent/RisingSeatRewards", given, ClaimOf(0));
  // Goes back to the count before this call, so that each report carries its own total. With 2
  // claimed earlier and 3 opened now, the reports say 3, 4 and 5, beginning with the highest
  // stage.
  int claimed = Save::claimedRewardCount - static_cast<int>(opened.size());
  for (auto stage = opened.rbegin(); stage != opened.rend(); ++stage)
    SendEvent(*stage + 1, ++claimed, "claimed", Save::currentWinStreakAmount);
  Dispatch<BalloonRiseEventDataUpdated>();
}

void BalloonRiseEventManager::SendEvent(int mission, int claimed, const char* status, int streak) const {
  // The streak travels in the `joinCount` field; `eventJoinCount` isn't sent here.
  Analytics.Send(
      Save::lastJointEventId,
      {.mission = mission, .claimed = claimed, .total = Save::StageCount(), .status = status, .joinCount = streak});
}

}  // namespace Game
