/*
 * Counts daily uses in fields that belong to a saved class; being references, they can be written
 * by const methods. No timer refills the count: Remaining does it when asked on a later day, and
 * Use asks it before taking one off.
 */
#include "app/daily_limit.h"

#include <algorithm>

#include "app/time_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::DateTime;

int DailyLimit::Remaining() const {
  const DateTime now = TimeManager::GetSystemTime();
  // Later than tomorrow it was set by a clock that was ahead.
  if (resetTime.Date() <= now.Date() || resetTime > TimeManagerHelper::GetMidnight(now)) {
    remaining = limit;
    lastUse = DateTime::Min;
  }
  return remaining;
}

void DailyLimit::Use(bool keepLastUse) const {
  const DateTime now = TimeManager::GetSystemTime();
  remaining = Remaining() - 1;
  if (!keepLastUse) lastUse = now;
  resetTime = TimeManagerHelper::GetMidnight(now);
  SDK::SaveManager::SaveTogether([this] {
    for (const void* field : {static_cast<const void*>(&remaining), static_cast<const void*>(&resetTime),
                              static_cast<const void*>(&lastUse)})
      SDK::SaveManager::SaveField(field);
  });
}

// Keeps the uses already made: 1 left of 3 becomes 3 left of 5, and 0 when the limit drops to 1.
void DailyLimit::Change(int before) const {
  remaining = std::clamp(remaining + limit - before, 0, std::max(0, limit));
}

}  // namespace Game
