/*
 * Keeps the segment that a segmented fetch reports and takes over its remote values while the
 * player is still new. If it is known by Initialize, they are applied two frames later; otherwise
 * the manager waits for a level to halt or finish once it has arrived.
 */
#include "features/segmentation/pre_install_segmentation_manager.h"

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "features/segmentation/remote_keys.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"

namespace Game {

using Config = PreInstallSegmentationRemoteConfigs;

REMOTE_CLASS(PreInstallSegmentationRemoteConfigs)
COMPONENT(PreInstallSegmentationManager)

void PreInstallSegmentationManager::OnCreate() {
  if (auto* remote = SDK::MarketingSDK::RemoteConfig())
    Listen(remote->OnSegmentedFetchCompleted, [this](const std::string& fetched) {
      segment = fetched;
      AppLog::Info("PreInstallSegmentationManager : Remote parameters fetched for segment: " + segment,
                   "OnSegmentedFetchCompleted");
    });
}

// With a limit of 5, level 4 still counts as new and level 5 doesn't.
bool PreInstallSegmentationManager::IsNewPlayer() { return GlobalSaveData::Level.Amount() < MaxFetchLevel; }

void PreInstallSegmentationManager::Initialize() {
  if (!IsNewPlayer()) return;
  if (segment.empty())
    Listen<LevelHaltedOrFinished>(&PreInstallSegmentationManager::OnLevelHaltedOrFinished);
  else
    StartTask(ApplySoon());
}

Engine::Task<> PreInstallSegmentationManager::ApplySoon() {
  co_await Engine::EndOfFrame();
  co_await Engine::EndOfFrame();
  Apply();
}

void PreInstallSegmentationManager::OnLevelHaltedOrFinished() {
  // Goes on waiting only while the segment is unknown and could still matter. Whoever has outgrown
  // the limit meanwhile stops listening and gets nothing applied.
  if (segment.empty() && IsNewPlayer()) return;
  StopListening<LevelHaltedOrFinished>(&PreInstallSegmentationManager::OnLevelHaltedOrFinished);
  if (IsNewPlayer()) Apply();
}

void PreInstallSegmentationManager::Apply() {
  // When the list names no values, nobody is told of a change.
  if (!TakeOverRemoteValues("PreInstallSegmentationAffectingRemotes",
                            Config::PreInstallSegmentationAffectingRemotes))
    return;
  Engine::Dispatch<Common::RemoteConfigRefetchedAfterInitialize>(RemoteFetchReason::Segment);
  AppLog::Info("PreInstallSegmentationManager : Remote parameters applied for segment: " + segment, "Apply");
}

}  // namespace Game
