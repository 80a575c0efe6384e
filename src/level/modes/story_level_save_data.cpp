/*
 * Resets and saves the progress within a level, whose stage data can also be cleared alone between
 * two boards.
 */
#include "level/modes/story_level_save_data.h"

#include "engine/data/register.h"

namespace Game {

SAVED_CLASS(StoryBasedLevelSaveData)

void StagedLevelSave::SaveTimes() {
  SDK::SaveManager::SaveTogether([&] {
    LevelSave::SaveTimes();
    SDK::SaveManager::SaveField(&stageTime);
  });
}

void StagedLevelSave::ResetLevelData() {
  ForgetAttempts();
  lastPlayedLevelId.clear();
  currentStageIndex = lastStageIndex = 0;
  // Comes last because its saveAll also has to store the fields cleared above.
  ResetStageData(0, false, 0);
}

void StagedLevelSave::ResetStageData(int health, bool withBonusLife, int stage) {
  ForgetSeatings(health, withBonusLife);
  if (stage == 0) characterNames.Clear();
  stageTime = 0;
  saveAll();
}

}  // namespace Game
