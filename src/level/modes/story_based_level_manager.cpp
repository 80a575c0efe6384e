/*
 * Ties the queue logic of the base class to the story's own remote values, saved level number and
 * coin rewards. That saved number is the measure of progress: the completed count is derived from
 * it, and the remaining count from that and the length of the queue. What remains therefore means
 * something only once OnRemoteConfigLoaded has filled the queue.
 */
#include "level/modes/story_based_level_manager.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "level/level_signals.h"
#include "level/modes/story_level_save_data.h"

namespace Game {

REMOTE_CLASS(StoryBasedRemoteConfig)
COMPONENT(StoryBasedLevelManager)

int StoryBasedRemoteConfig::GetRewardAmountByLevelDifficulty(LevelDifficulty difficulty) {
  switch (difficulty) {
    case LevelDifficulty::Normal:
      return NormalLevelCoinReward;
    case LevelDifficulty::Hard:
      return HardLevelCoinReward;
    case LevelDifficulty::VeryHard:
      return VeryHardLevelCoinReward;
  }
  Engine::Log::Error("Level Difficulty Not Found");
  return NormalLevelCoinReward;
}

int StoryBasedLevelManager::CompletedLevelCount() const {
  // Saved number 7 means five completed levels, as the queue starts at number 2; during the
  // tutorial, 1 - 2 = -1 is raised to 0.
  return std::max(0, static_cast<int>(GlobalSaveData::Level.Amount()) - 2);
}

int StoryBasedLevelManager::RemainingLevelCount() const {
  return std::max(0, TotalLevelCount() - CompletedLevelCount());
}

int StoryBasedLevelManager::GetRewardAmountByLevelDifficulty() const {
  return StoryBasedRemoteConfig::GetRewardAmountByLevelDifficulty(GetLevelDifficulty());
}

void StoryBasedLevelManager::OnCreate() {
  Listen<StartLeagueFromCheat>([this] { SetLevelToEnd(); });
}

void StoryBasedLevelManager::SetLevelToEnd() const {
  // With 50 levels and saved number 12 this asks for 40 more, which leads to 52, where nothing
  // remains.
  const int missing = TotalLevelCount() + 2 - static_cast<int>(GlobalSaveData::Level.Amount());
  if (missing > 0)
    Engine::Dispatch<Common::ProgressEarned>(ProgressSignalMeta{ProgressItemType::StoryLevel, missing}, DiffInfo());
}

void StoryBasedLevelManager::OnRemoteConfigLoaded() {
  // The base has to fill the queue first; with an empty one the limit below would be 2, whatever
  // the progress.
  StoryBasedManager::OnRemoteConfigLoaded();
  if (GlobalSaveData::TotalPlayedStoryBasedLevelCount == -1)
    GlobalSaveData::Set(GlobalSaveData::TotalPlayedStoryBasedLevelCount, GlobalSaveData::Level.Amount());
  GlobalSaveData::Level.ClampLevel(TotalLevelCount() + 2);
}

StoryBasedManager::RemoteQueue StoryBasedLevelManager::Remote() const {
  using Config = StoryBasedRemoteConfig;
  return {Config::StoryBasedLevelQueueJson, Config::HardTagLevels, Config::VeryHardTagLevels,
          Config::StoryBasedABLevelOverridesJson};
}

int StoryBasedLevelManager::Cycle() const { return StoryBasedLevelSaveData::LevelCycleCount; }
int StoryBasedLevelManager::Stage() const { return StoryBasedLevelSaveData::CurrentStageIndex; }

}  // namespace Game
