/*
 * Registers the mission data types and answers questions about one task, one chest or the save
 * data. Most answers about a task rest on TargetOf: whether a step is completed, and how many are,
 * follow from comparing its result with the task's single count.
 */
#include "features/missions/mission_event_data.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/app_manager.h"
#include "app/nullable_json_parser.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "events/framework/game_event_id.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(MissionTaskData)
RECORD(MissionTaskSet)
RECORD(MissionChestData)
RECORD(MissionConfig)
DATA_ASSET(MissionEventDefaults)
REMOTE_CLASS(MissionEventRemoteConfig)
SAVED_CLASS(MissionEventSaveData)

namespace {

bool Has(const std::vector<int>& list, int number) {
  return std::find(list.begin(), list.end(), number) != list.end();
}

}  // namespace

// Gives the first game that fits, or null. Each status except NotStarted passes, so a caller that
// needs a running game has to ask for that too.
BaseMiniGameEventManager* MissionGame() {
  for (auto* game : AppManager::GetManagers<BaseMiniGameEventManager>())
    if (game->Available() && !game->Locked() && game->CurrentStatus() != MiniGameEventStatus::NotStarted)
      return game;
  return nullptr;
}

int MissionTaskData::TargetOf(int step) const {
  // With this target a missing step doesn't count as completed for ordinary counts.
  if (step < 0 || static_cast<std::size_t>(step) >= stepTargetValues.size()) return std::numeric_limits<int>::max();
  const int target = stepTargetValues[static_cast<std::size_t>(step)];
  if (missionType != MissionType::ReachMiniGameStage) return target;
  const auto* game = MissionGame();
  if (!game) return target;
  // Rounded up: 50 percent of 15 stages is 7.5, so the target is 8. Without a game the bare
  // percentage is returned above.
  return static_cast<int>(std::ceil(static_cast<float>(target) / 100.0f * static_cast<float>(game->StageCount())));
}

int MissionTaskData::PointsOf(int step) const {
  return step >= 0 && static_cast<std::size_t>(step) < stepPointRewards.size()
             ? stepPointRewards[static_cast<std::size_t>(step)]
             : 0;
}

bool MissionTaskData::IsMissionRewardCollected(int step) const { return Has(collectedStepIndexes, step); }

int MissionTaskData::CompletedStepCount() const {
  int count = 0;
  // Goes by the targets the task lists, not by StepCount.
  for (int step = 0; step < static_cast<int>(stepTargetValues.size()); ++step) count += IsMissionCompleted(step);
  return count;
}

std::optional<ChestData> MissionChestData::Chest() const {
  return NullableJsonParser<ChestData>::Parse(rewardString);
}

void MissionEventSaveData::Save() { SDK::SaveManager::SaveClass<MissionEventSaveData>(); }

bool MissionEventSaveData::IsChestCollected(int chest) {
  return Has(CollectedMissionChestRewardDataIndexList, chest);
}

}  // namespace Game
