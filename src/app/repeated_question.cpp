/*
 * Decides from the played levels and the days gone by whether a question is due again.
 */
#include "app/repeated_question.h"

#include <algorithm>

#include "app/global_save_data.h"
#include "app/time_manager.h"

namespace Game {

int RepeatedQuestion::PlayedLevels() {
  return static_cast<int>(std::max<std::int64_t>(GlobalSaveData::TotalPlayedStoryBasedLevelCount, 0));
}

Engine::DateTime RepeatedQuestion::Today() { return TimeManager::GetSystemTime().Date(); }

bool RepeatedQuestion::IsDue(bool daysOnlyAfterLastLevel) const {
  // A last ask beyond the final level ends the asking; one exactly at it leaves the days to count.
  if (levels.empty() || lastAskLevel > levels.back()) return false;
  const int played = PlayedLevels();
  // With levels 5 and 10, asked at 5, the tenth played level makes it due.
  const auto isReached = [&](int level) { return played >= level && level > lastAskLevel; };
  if (std::any_of(levels.begin(), levels.end(), isReached)) return true;
  if (daysOnlyAfterLastLevel && played < levels.back()) return false;
  return (Today() - lastAskDate).WholeDays() >= cycleDays;
}

}  // namespace Game
