#include "level/modes/story_level_save_data.h"

#include <algorithm>

#include "engine/data/register.h"

namespace Game {

SAVED_CLASS(StoryBasedLevelSaveData)

void StagedLevelSave::SetHealth(int remaining, int total) {
  SDK::SaveManager::SaveTogether([&] {
    Set(remainingHealth, remaining);
    Set(totalHealth, total);
    SaveTimes();
  });
}

void StagedLevelSave::SaveTimes() {
  SDK::SaveManager::SaveTogether([&] {
    SDK::SaveManager::SaveField(&levelTime);
    SDK::SaveManager::SaveField(&stageTime);
  });
}

void StagedLevelSave::AddCharacterName(int id, const std::string& name) {
  if (characterNames.Contains(id)) return;
  characterNames.Set(id, name);
  SDK::SaveManager::SaveField(&characterNames);
}

bool StagedLevelSave::KeepOnlyCharacters(const std::vector<std::string>& ids) {
  if (ids.empty()) return false;
  const auto isGone = [&](const std::string& id) { return std::find(ids.begin(), ids.end(), id) == ids.end(); };
  if (std::erase_if(seatedCharacters, isGone) == 0) return false;
  std::erase_if(seatingInfos, [&](const SeatingInfo& info) { return isGone(info.charId); });
  SDK::SaveManager::SaveTogether([&] {
    SDK::SaveManager::SaveField(&seatedCharacters);
    SDK::SaveManager::SaveField(&seatingInfos);
  });
  return true;
}

const SeatingInfo* StagedLevelSave::FindSeating(const std::string& characterId) const {
  const auto it = std::find_if(seatingInfos.begin(), seatingInfos.end(),
                               [&](const SeatingInfo& info) { return info.charId == characterId; });
  return it == seatingInfos.end() ? nullptr : &*it;
}

void StagedLevelSave::ResetLevelData() {
  lastPlayedLevelId.clear();
  acceptedPlayOnAdditionalLifeCount = levelTime = totalHealth = failCount = currentStageIndex = lastStageIndex = 0;
  premiumPlayOnClaimed = false;
  ResetStageData(0, false, 0);
}

void StagedLevelSave::ResetStageData(int health, bool withBonusLife, int stage) {
  remainingHealth = health;
  seatedCharacters.clear();
  seatingInfos.clear();
  waitingForPlayOnGiven = false;
  if (stage == 0) characterNames.Clear();
  withBonusLifeBooster = withBonusLife;
  foundEmptySeats.clear();
  stageTime = 0;
  autoSeatedCharacterId.clear();
  saveAll();
}

}  // namespace Game
