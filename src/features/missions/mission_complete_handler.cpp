/*
 * Turns signals from levels, boosters, rewards and events into progress of the saved mission
 * tasks. Each listener first asks whether missions can be completed now, and what passes ends in
 * Update, either as an amount to add or as a value to reach. Update changes all tasks of that
 * type, saves, and announces completed steps. The methods are static and work on the shared save
 * data, so the component itself holds no state.
 */
#include "features/missions/mission_complete_handler.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/episode_count.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/game_event_id.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/balloon_rise/balloon_rise_signals.h"
#include "features/missions/mission_event_analytics.h"
#include "features/missions/mission_event_manager.h"
#include "level/level_signals.h"

namespace Game {

COMPONENT(MissionCompleteHandler)

using Save = MissionEventSaveData;
using Item = ConsumableItemType;
using Type = MissionType;

namespace {

// Without a mission manager nothing is counted.
bool IsCounting() {
  const auto* manager = AppManager::GetManager<MissionEventManager>();
  return manager && manager->CanCompleteMission();
}

// Zero when the queue manager or the event is absent; SetTo then leaves the tasks as they are, as
// it never lowers an amount.
int BalloonStage() {
  const auto* queue = AppManager::GetManager<EventQueueManager>();
  const auto* ride = queue ? queue->Find(GameEventID::BalloonRise) : nullptr;
  return ride ? ride->CompletedStageCount() : 0;
}

int Badges() { return static_cast<int>(GlobalSaveData::Badge.Amount()); }

// Items outside these four give an empty result, which the listener takes as no mission to count.
std::optional<Type> UseOf(Item item) {
  switch (item) {
    case Item::HintBooster:
      return Type::UseHintBooster;
    case Item::EraserBooster:
      return Type::UseEraserBooster;
    case Item::AutoSeatBooster:
      return Type::UseAutoSeatBooster;
    case Item::BonusLifeBooster:
      return Type::UseBonusLifeBooster;
    default:
      return {};
  }
}

}  // namespace

void MissionCompleteHandler::OnCreate() {
  Listen<Common::GameplayFinishedCompletely>([](const LevelResultDataContainer& result) {
    if (IsCounting()) OnLevelFinished(result);
  });
  Listen<Common::ConsumableEarned>(
      [](const RewardSignalMeta& what, const DiffInfo&, const Engine::Completion<bool>&) {
        if (IsCounting() && what.rewardData.Is(Item::Gold)) Raise(Type::EarnCoin, what.rewardData.amount);
      });
  Listen<Common::ConsumableConsumed>([](const RewardSignalMeta& what, const DiffInfo&) {
    // The reward must be a consumable before its consumable type is asked for.
    const auto type = what.rewardData.IsConsumable() ? UseOf(what.rewardData.ConsumableType()) : std::nullopt;
    if (type && IsCounting()) Raise(*type, 1);
  });
  Listen<InfiniteBoosterUsed>([](BoosterType booster) {
    if (!IsCounting()) return;
    if (booster == BoosterType::AutoSeat) Raise(Type::UseAutoSeatBooster, 1);
    if (booster == BoosterType::BonusLife) Raise(Type::UseBonusLifeBooster, 1);
  });
  Listen<MiniGameEventStageCompleted>([] {
    if (IsCounting()) GiveMiniGameProgress();
  });
  Listen<BalloonRiseEventStageCompleted>([] {
    // The signal only says that something changed; the current stage is read afresh. A repeated
    // signal therefore counts nothing twice.
    if (IsCounting()) SetTo(Type::ReachBalloonRiseEventStage, BalloonStage());
  });
  Listen<Common::ProgressEarnedGiven>([](const ProgressSignalMeta& what, const DiffInfo&) {
    if (what.progressItemType == ProgressItemType::Badge && IsCounting())
      SetTo(Type::ReachBadgeRacePoint, Badges());
  });
}

void MissionCompleteHandler::OnLevelFinished(const LevelResultDataContainer& result) {
  const bool isOnTheRoad =
      result.gameBaseType == GameBaseType::StoryBased || result.gameBaseType == GameBaseType::SeatLeague;
  // This comes before the return for lost levels, because a loss has to reset the streak. Game
  // types other than these two neither extend nor break it.
  if (isOnTheRoad) Save::WinStreakCount = result.isSuccess ? Save::WinStreakCount + 1 : 0;
  if (!result.isSuccess) return;
  // Daily challenges and series episodes end here with their own mission type, so they don't count
  // as won levels or towards the difficulty missions.
  if (result.gameBaseType == GameBaseType::DailyChallenge) return Raise(Type::CompleteDailyChallengeLevel, 1);
  // An episode that was completed before counts for nothing when it is won again.
  if (result.gameBaseType == GameBaseType::SeriesBased)
    return result.wasAlreadyCompleted ? void() : Raise(Type::CompleteSerieEpisode, 1);
  Raise(Type::WinLevel, 1);
  if (result.levelDifficulty == LevelDifficulty::Hard) Raise(Type::WinHardLevel, 1);
  if (result.levelDifficulty == LevelDifficulty::VeryHard) Raise(Type::WinVeryHardLevel, 1);
  if (GlobalSaveData::TryCountOnLastSagaLevel == 1) Raise(Type::WinLevelOnFirstTry, 1);
  // Tasks keep the best streak: after three wins, a loss and one win, the saved streak is 1 but
  // the task stays at max(3, 1) = 3.
  SetTo(Type::WinStreak, Save::WinStreakCount);
}

// Both ways of counting meet here. For a task at 4, an amount of 3 gives 7 when added, but leaves
// 4 when it is a value to reach.
void MissionCompleteHandler::Update(Type type, int amount, bool sets) {
  bool isAnyCompleted = false;
  for (MissionTaskData& task : Save::MissionTaskDataList) {
    if (task.missionType != type) continue;
    const int before = task.completedAmount, steps = task.CompletedStepCount();
    task.completedAmount = sets ? std::max(before, amount) : before + amount;
    // The amount is already stored at this point; only the announcement is skipped when no further
    // step is complete. An amount that passes several steps at once still sends one signal for the
    // task, with the old amount beside it.
    if (task.CompletedStepCount() == steps) continue;
    isAnyCompleted = true;
    Engine::Dispatch<MissionTaskCompleted>(task, before);
  }
  // Saving waits until all tasks are updated, and comes before the analytics event and the general
  // update signal.
  Save::Save();
  if (!isAnyCompleted) return;
  // The manager is used without a check, so it has to exist whenever a step can be completed. The
  // listeners ensure this through IsCounting.
  SendMissionEvent(AppManager::GetManager<MissionEventManager>()->GetStepIndexToStartPopup());
  Engine::Dispatch<MissionEventUpdated>();
}

void MissionCompleteHandler::GiveMiniGameProgress() {
  // No mission game means no progress.
  if (const auto* game = MissionGame()) SetTo(Type::ReachMiniGameStage, game->CurrentStageIndex());
}

// Nothing here asks IsCounting, so the caller decides when past progress is credited.
void MissionCompleteHandler::GiveFirstUnlockProgresses() {
  SetTo(Type::ReachBadgeRacePoint, Badges());
  SetTo(Type::ReachBalloonRiseEventStage, BalloonStage());
  // Episodes are added, while the other values are only raised to the current state. A second call
  // would add the same episodes again, so this belongs to the first unlock alone.
  if (const auto* episodes = AppManager::GetManager<IEpisodeCount>())
    Raise(Type::CompleteSerieEpisode, episodes->CompletedEpisodeCount());
  GiveMiniGameProgress();
}

}  // namespace Game
