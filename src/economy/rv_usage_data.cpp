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
  return last == Engine::DateTime::Min ? last : last + Engine::TimeSpan::Minutes(renewIntervalInMinutes);
}

bool RvUsageData::IsIntervalOver() const { return NextUsageDate() <= TimeManager::GetSystemTime(); }

}  // namespace Game
