/*
 * Changes the level's saved fields and reports each change to the save manager, grouping fields
 * that belong together into one SaveTogether. The two Forget methods split a reset in two: what
 * belongs to the attempts at a level, and what belongs to the seatings on a board.
 */
#include "level/modes/level_save.h"

#include <algorithm>

#include "level/core/paid_continue.h"

namespace Game {

void LevelSave::SetHealth(int remaining, int total) {
  SDK::SaveManager::SaveTogether([&] {
    Set(remainingHealth, remaining);
    Set(totalHealth, total);
    SaveTimes();
  });
}

// The first name for an id stays; a later one is ignored.
void LevelSave::AddCharacterName(int id, const std::string& name) {
  if (characterNames.Contains(id)) return;
  characterNames.Set(id, name);
  SDK::SaveManager::SaveField(&characterNames);
}

// An empty list removes nobody. Seating infos are pruned only when a seated character was removed.
bool LevelSave::KeepOnlyCharacters(const std::vector<std::string>& ids) {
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

// Points into seatingInfos, so adding or removing seatings can leave the result dangling.
const SeatingInfo* LevelSave::FindSeating(const std::string& characterId) const {
  const auto it = std::find_if(seatingInfos.begin(), seatingInfos.end(),
                               [&](const SeatingInfo& info) { return info.charId == characterId; });
  return it == seatingInfos.end() ? nullptr : &*it;
}

// ForgetSeatings leaves these fields alone, so the fail count can outlive a board.
void LevelSave::ForgetAttempts() {
  acceptedPlayOnAdditionalLifeCount = levelTime = totalHealth = failCount = 0;
  premiumPlayOnClaimed = false;
}

void LevelSave::ForgetSeatings(int health, bool withBonusLife) {
  remainingHealth = health;
  seatedCharacters.clear();
  seatingInfos.clear();
  foundEmptySeats.clear();
  waitingForPlayOnGiven = false;
  PaidContinue::Forget();
  withBonusLifeBooster = withBonusLife;
  autoSeatedCharacterId.clear();
}

}  // namespace Game
