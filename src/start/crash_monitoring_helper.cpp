/*
 * Copies the state of the game into custom keys of the crash reports. Initialize writes the level,
 * the test groups and the screen once, then listens to signals that refresh the level, the screen
 * and the last prepared level. The values live in the crash monitoring service; this component
 * keeps none.
 */
#include "start/crash_monitoring_helper.h"

#include "app/analytics/player_data.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/reward_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "features/series/episode_based_level.h"
#include "level/core/gameplay_signals.h"
#include "sdk/analytics/crash_monitoring_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(CrashMonitoringHelper)

namespace {
void SetKey(std::string_view key, std::string_view value) {
  // Without crash monitoring the value is dropped, not kept for later.
  if (auto* crashes = SDK::MarketingSDK::CrashMonitoring()) crashes->SetCustomKey(key, value);
}
}  // namespace

void CrashMonitoringHelper::Initialize() {
  // The signals tell only of changes, so the present state is written first.
  SetLevel();
  SetABTestGroups();
  OnCurrentWindowChanged();
  Listen<UI::CurrentWindowChanged>([] { OnCurrentWindowChanged(); });
  Listen<UI::CurrentPanelChanged>([] { OnCurrentWindowChanged(); });
  Listen<LevelPreprepared>(&OnLevelPreprepared);
  Listen<Common::ProgressEarnedGiven>([](const ProgressSignalMeta& progress) {
    // Other kinds of progress don't move the level shown in the reports.
    if (progress.progressItemType == ProgressItemType::StoryLevel) SetLevel();
  });
}

void CrashMonitoringHelper::SetLevel() {
  SetKey("Level", Engine::ToText(GlobalSaveData::Level.Amount()));
  const int leagueLevel = RunningLeague::Get().Index;
  // An index of 0 or less writes an empty text, which also clears an earlier league level.
  SetKey("SeatLeagueLevel", leagueLevel > 0 ? Engine::ToText(leagueLevel) : std::string());
}

void CrashMonitoringHelper::SetABTestGroups() {
  const auto* remote = SDK::MarketingSDK::RemoteConfig();
  if (!remote) return;
  int number = 0;
  // Numbers start at 1 and follow the list: a first test "Shop" with variant "B" gives "ABTest_1"
  // the value "Shop_B".
  for (const SDK::UserABConfigData& test : remote->UserAbConfigDataList())
    SetKey(Engine::Format("ABTest_{0}", ++number), test.testName + "_" + test.testVariant);
}

// The level must exist, as its id is read without a check. Both casts give null for a level
// without episodes, and the series and episode keys are then emptied; otherwise they would still
// describe the level before.
void CrashMonitoringHelper::OnLevelPreprepared(GameBaseType type, const Engine::Ref<LevelBase>& level) {
  const auto* played = dynamic_cast<const EpisodeBasedLevel*>(level.Get());
  const auto* episode = played ? dynamic_cast<const EpisodeBasedLevelProperties*>(&played->Properties()) : nullptr;
  SetKey("LastPreparedLevelId", level->LevelId());
  SetKey("LastPreparedGameType", NameOf(type));
  SetKey("LastPreparedSerieId", episode ? episode->serieId : std::string());
  SetKey("LastPreparedEpisodeIndex", episode ? Engine::ToText(episode->episodeIndex) : std::string());
}

/// The signal may name a window that is covered.
void CrashMonitoringHelper::OnCurrentWindowChanged() {
  // Asks the frame for the window in front and not the signal. Without a frame the last screen
  // stays.
  if (const auto* frame = UI::UIFrame::Instance()) SetKey("ScreenId", NameOf(frame->GetCurrentWindowId()));
}

}  // namespace Game
