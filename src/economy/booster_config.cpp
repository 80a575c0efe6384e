/*
 * Answers lookups in the booster configuration and keeps the player's progress for each booster in
 * one saved dictionary. Flags go through a helper that writes the save only when a value really
 * changes. The counters of rewarded uses first pass a day check, which zeroes them when the date
 * has moved on, so even reading one can change and save data.
 */
#include "economy/booster_config.h"

#include <algorithm>

#include "app/time_manager.h"
#include "economy/rv_usage_data.h"
#include "engine/core/clock.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(BoosterConfigData)
RECORD(BoosterSystemConfig)
DATA_ASSET(BoosterSystemDefaults)
REMOTE_CLASS(BoosterSystemRemoteConfig)
RECORD(BoosterSaveData)
SAVED_CLASS(BoosterSystemSaveData)

using Remote = BoosterSystemRemoteConfig;

// The pointer leads into boosterList itself: edits through it change the configuration, and adding
// or removing entries can leave it dangling. If a type is listed twice, the first entry wins; null
// means it isn't listed.
BoosterConfigData* BoosterSystemConfig::Find(BoosterType type) {
  const auto it = std::find_if(boosterList.begin(), boosterList.end(),
                               [&](const BoosterConfigData& b) { return b.boosterType == type; });
  return it == boosterList.end() ? nullptr : &*it;
}

int BoosterSystemRemoteConfig::GetUnlockRewardCountOverrideByType(BoosterType type) {
  switch (type) {
    case BoosterType::Hint:
      return HintUnlockRewardCountOverride;
    case BoosterType::Eraser:
      return EraserUnlockRewardCountOverride;
    case BoosterType::BonusLife:
      return BonusLifeUnlockRewardCountOverride;
    case BoosterType::AutoSeat:
      return AutoSeatUnlockRewardCountOverride;
    default:
      // The same number as the default of the four fields, so a type without a field looks like
      // one whose override was never set.
      return -1;
  }
}

const std::string& BoosterSystemRemoteConfig::GetUnlockConditionJsonOverrideByType(BoosterType type) {
  // Static because it is returned by reference and must outlive the call.
  static const std::string none;
  switch (type) {
    case BoosterType::Hint:
      return HintUnlockConditionJsonOverride;
    case BoosterType::Eraser:
      return EraserUnlockConditionJsonOverride;
    case BoosterType::BonusLife:
      return BonusLifeUnlockConditionJsonOverride;
    case BoosterType::AutoSeat:
      return AutoSeatUnlockConditionJsonOverride;
    default:
      return none;
  }
}

// Saved progress

namespace {

// The field has to belong to BoosterSystemSaveData, since that is the class written here.
template <class T>
void Set(T& field, T to) {
  if (field == to) return;
  field = to;
  SDK::SaveManager::SaveClass<BoosterSystemSaveData>();
}

}  // namespace

void BoosterSystemSaveData::SetBoosterLockStatus(BoosterType type, bool locked) {
  // Stored the other way round: locked = true writes isUnlocked = false.
  Set(Get(type).isUnlocked, !locked);
}
void BoosterSystemSaveData::SetFreeRewardGiven(BoosterType type, bool to) { Set(Get(type).isFreeRewardGiven, to); }
void BoosterSystemSaveData::SetIsTutorialStartedAndNotCompleted(BoosterType type, bool to) {
  Set(Get(type).isTutorialStartedAndNotCompleted, to);
}
void BoosterSystemSaveData::SetBoosterUnlockNotifyStatus(BoosterType type, bool to) {
  Set(Get(type).isUnlockNotified, to);
}

std::vector<BoosterType> BoosterSystemSaveData::UnlockedButNotNotified() {
  std::vector<BoosterType> types;
  for (const auto& [type, data] : BoosterSaveDataDict)
    if (data.isUnlocked && !data.isUnlockNotified) types.push_back(static_cast<BoosterType>(type));
  return types;
}

void BoosterSystemSaveData::CheckAndResetDailyRewardUsage() {
  const Engine::DateTime today = Engine::Clock::Now().Date();
  // This can adjust the stored time, so it has to come before the comparison that reads it.
  if (TimeManager::LimitFromNow(LastDailyRewardedResetTime))
    SDK::SaveManager::SaveField(&LastDailyRewardedResetTime);
  // With a last reset on the 4th and a call on the 5th, the counters go to 0 and the 5th is
  // stored; further calls on the 5th return here.
  if (LastDailyRewardedResetTime.Date() >= today) return;
  LastDailyRewardedResetTime = today;
  for (auto& [type, data] : BoosterSaveDataDict) {
    data.dailyRewardedUsage = 0;
    data.lastTimeDailyRewardedUsage = {};
  }
  SDK::SaveManager::SaveClass<BoosterSystemSaveData>();
}

int BoosterSystemSaveData::GetDailyRewardedUsage(BoosterType type) {
  CheckAndResetDailyRewardUsage();
  return Get(type).dailyRewardedUsage;
}

Engine::DateTime BoosterSystemSaveData::GetDailyLastRewardedUsageDateTime(BoosterType type) {
  CheckAndResetDailyRewardUsage();
  return Get(type).lastTimeDailyRewardedUsage;
}

void BoosterSystemSaveData::IncreaseDailyRewardedUsage(BoosterType type, bool keepTime) {
  // Comes first, or the new use would be added to the count of an earlier day and wiped by the
  // next read.
  CheckAndResetDailyRewardUsage();
  ++Get(type).dailyRewardedUsage;
  // With keepTime the use counts for the day but doesn't restart the waiting time.
  if (!keepTime) Get(type).lastTimeDailyRewardedUsage = Engine::Clock::Now();
  SDK::SaveManager::SaveClass<BoosterSystemSaveData>();
}

bool BoosterSystemSaveData::IsInRvInterval(BoosterType type, int intervalInMinutes) {
  return RvUsageData{Get(type).lastTimeDailyRewardedUsage, 1, intervalInMinutes}.IsIntervalOver();
}

}  // namespace Game
