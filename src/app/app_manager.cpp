/*
 * Runs the application from the end of the loading screen to the first menu or level, and passes
 * later changes on to the managers below it. LoadingFinished starts one task that takes the
 * managers through their steps, gives the first gold, waits for the gates and then opens a screen.
 * Changes of state go through ChangeCurrentAppState, which remembers the state before and tells
 * the listeners.
 */
#include "app/app_manager.h"

#include <algorithm>
#include <functional>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/diff_reason.h"
#include "app/game_reloader.h"
#include "app/global_save_data.h"
#include "app/haptic_helper.h"
#include "app/i_manager.h"
#include "app/item_types.h"
#include "app/remote_config.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/net/network.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::Dispatch;

COMPONENT(AppManager)

void AppManager::OnCreate() {
  // A second AppManager goes away before it listens to anything, so no signal is handled twice.
  if (instance) return Self().DestroyNow();
  instance = this;
  ChangeCurrentAppState(AppState::Loading);
  Listen<ReturnToMenu>(&AppManager::ChangeToMenuState);
  Listen<ChangeHapticState>([](bool enabled) { HapticHelper::SetHapticStatus(enabled); });
  // Another device's data took the place of this one's.
  Listen(SDK::SaveManager::OnRestoreFinished, [] {
    TallybirdEventHelper::SendLogEvent("save_restored_game");
    GameReloader::ReloadGameScene();
  });
  Listen<RemoteConfigRefetchedAfterInitialize>(&AppManager::OnRemoteConfigRefetched);
}

void AppManager::OnDestroy() {
  // The second one mentioned in OnCreate is destroyed as well; without this check it would take
  // the pointer to the first one with it.
  if (instance == this) instance = nullptr;
}

bool AppManager::IsConnectionAvailable() { return Engine::Network::IsReachable(); }

bool AppManager::IsConnectionAvailableForAds() {
  return RemoteConfig::AllowOfflineMode || IsConnectionAvailable() || SDK::LumoPremium::IsPremium();
}

// States

void AppManager::ChangeCurrentAppState(AppState to) {
  // Also from one level to the next.
  previousState = std::exchange(state, to);
  AppLog::Info(Engine::Format("{0} -> {1}", Engine::NameOf(previousState), Engine::NameOf(to)), "AppState");
  // Sent after both fields have changed, because listeners ask for them: AudioManager chooses its
  // music by CurrentAppState().
  Dispatch<AppStateChanged>(previousState, to);
}

void AppManager::ChangeToMenuState(const ReturnToMenuData& data) {
  // The state changes last, after the call to get ready and the call to show the menu.
  Dispatch<GetReadyBeforeReturnToMenu>();
  Dispatch<DisplayMenu>(data);
  ChangeCurrentAppState(AppState::Menu);
}

// Managers

void AppManager::ForEachManager(const char* step, const std::function<void(IManager&)>& call) {
  auto managers = Self().AllInChildren<IManager>();
  // Lower numbers go first. The sort is stable, so managers of equal priority keep the order in
  // which they were found.
  std::stable_sort(managers.begin(), managers.end(),
                   [](const IManager* a, const IManager* b) { return a->Priority() < b->Priority(); });
  for (IManager* manager : managers) {
    // A cast to a reference throws when it fails, so a manager must also be a component.
    const auto& component = dynamic_cast<const Engine::Component&>(*manager);
    AppLog::Debug(component.Self().Name(), step);
    Engine::Guarded(step, [&] { call(*manager); });
  }
}

void AppManager::LoadingFinished() {
  // The exchange returns the old value, so only the first call starts the task.
  if (!std::exchange(isStarted, true)) StartTask(Start());
}

Engine::Task<> AppManager::Start() {
  // All managers get through this step before the first Initialize, so there a manager can count
  // on the others having had their turn with the remote values.
  ForEachManager("OnRemoteConfigLoaded", [](IManager& manager) { manager.OnRemoteConfigLoaded(); });
  ForEachManager("Initialize", [](IManager& manager) { manager.Initialize(); });
  Dispatch<AllManagersInitialized>();

  GiveFirstSessionGold();
  co_await WaitForPreMenuGates();
  // Set before the signal, so a listener that asks IsRemoteConfigFetched() gets true.
  isRemoteConfigFetched = true;
  Dispatch<RemoteConfigFetched>();

  bool opened = false;
  // The menu is the fallback both when no manager offers a first screen and when the one that does
  // opens nothing.
  if (auto* first = GetManager<IFirstScreen>()) opened = co_await first->OpenFirstScreen();
  if (!opened) ChangeToMenuState({ReturnToMenuState::Loading, {}});
  Dispatch<AppStartDelayCompleted>();
}

Engine::Task<> AppManager::WaitForPreMenuGates() {
  std::vector<Engine::Task<bool>> gates;
  for (auto* provider : GetManagers<IPreMenuReadinessProvider>())
    Engine::Guarded("WaitForReadinessAsync", [&] {
      // Each wait has its provider's own limit. A provider that throws here adds no gate, and the
      // others are still awaited.
      gates.push_back(Engine::EndsWithin(provider->WaitForReadinessAsync(), provider->ReadinessTimeoutSeconds()));
    });
  co_await Engine::All(std::move(gates));
}

void AppManager::GiveFirstSessionGold() {
  // The flag is saved with the gold, so later starts of the same save stop here.
  if (GlobalSaveData::IsFirstSessionGoldGiven) return;
  SDK::SaveManager::SaveTogether([] {
    GlobalSaveData::Set(GlobalSaveData::IsFirstSessionGoldGiven, true);
    GiveReward({ConsumableRewardData(ConsumableItemType::Gold, RemoteConfig::InitialStartingCoin), true},
               {DiffReason::first_session, DiffReasonAction::first_session_gold});
  });
}

void AppManager::OnRemoteConfigRefetched(const RemoteFetchReason& reason) {
  // The managers take over the new values before the signal says that they are applied.
  ForEachManager("OnRemoteRefetchedAfterInitialize",
                 [&](IManager& manager) { manager.OnRemoteRefetchedAfterInitialize(reason); });
  Dispatch<RemoteConfigRefetchApplied>();
}

}  // namespace Game
