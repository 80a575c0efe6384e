/*
 * Notes when the game was left, as ISO text in the saved data, and gives that time back.
 */
#include "sdk/core/time_helper.h"

#include "sdk/core/marketing_sdk_save.h"
#include "sdk/core/save_manager.h"

namespace SDK {

Engine::DateTime TimeHelper::GetGameLastLeaveTime() {
  // A text that can't be read as a time counts as now, so the time away comes out as about
  // nothing.
  return Engine::DateTime::FromIso(MarketingSDKSave::GameLastLeaveTime).value_or(TimeManager::GetSystemTime());
}

void TimeHelper::NoteGameLeft() {
  MarketingSDKSave::GameLastLeaveTime = TimeManager::GetSystemTime().ToIso();
  SaveManager::SaveField(&MarketingSDKSave::GameLastLeaveTime);
}

std::int64_t TimeHelper::FirstOpenUtcTimeUnixSeconds() {
  return MarketingSDKSave::FirstSessionDateTime.UnixSeconds();
}

}  // namespace SDK
