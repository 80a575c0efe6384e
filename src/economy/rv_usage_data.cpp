/*
 * Works out when an advertisement may next pay for an offer, from the last use and the interval;
 * the minimum date stands for no wait at all.
 */
#include "economy/rv_usage_data.h"

#include "app/global_save_data.h"
#include "app/time_manager.h"
#include "economy/skip_it_remote_config.h"

namespace Game {

bool CanUseSkipIt() { return SkipItRemoteConfig::SkipItFeatureAvailable && GlobalSaveData::SkipIt.CanUse(1); }

Engine::DateTime RvUsageData::GetLastRVUsageDate() const {
  const bool waits = !CanUseSkipIt() || !SkipItRemoteConfig::SkipItRvIgnoreCooldown || renewIntervalInMinutes <= 0;
  return waits ? lastRvUsageDate : Engine::DateTime::Min;
}

Engine::DateTime RvUsageData::NextUsageDate() const {
  const Engine::DateTime last = GetLastRVUsageDate();
  // With an interval of 30 and a last use at 12:00 the wait ends at 12:30. A last use that lies
  // ahead of the present time counts as none.
  const bool isKnown =
      last != Engine::DateTime::Min && last <= TimeManager::GetSystemTime();  // by a clock that was right
  return isKnown ? last + Engine::TimeSpan::Minutes(renewIntervalInMinutes) : Engine::DateTime::Min;
}

bool RvUsageData::IsIntervalOver() const { return NextUsageDate() <= TimeManager::GetSystemTime(); }

}  // namespace Game
