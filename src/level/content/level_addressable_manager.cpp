/*
 * Decides when levels are fetched ahead. The handlers name the ids, Request notes who wants them
 * and passes those that aren't on the device to the download service. A full pass over the
 * handlers follows initialization, a catalogue update and the return of the network, while a
 * handler's own event asks for that handler alone. Requests before initialization has succeeded
 * are dropped, and the pass in InitializeAsync makes up for them.
 */
#include "level/content/level_addressable_manager.h"

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "content/addressable_manager.h"
#include "engine/data/register.h"
#include "engine/net/network.h"

namespace Game {

COMPONENT(LevelAddressableManager)

void LevelAddressableManager::OnCreate() {
  instance = this;
  handlers = LevelHandlers::MakeAll();
  for (const auto& handler : handlers)
    Listen(handler->LevelDownloadRequested, [this, from = handler.get()] { Request(*from); });
  Listen<Engine::NetworkReachabilityChanged>(
      [this](Engine::NetworkReachability before, Engine::NetworkReachability) {
        // Only the step from no network to some network counts. A change between two kinds of
        // connection starts nothing.
        if (before == Engine::NetworkReachability::NotReachable) DownloadAllRequiredLevels();
      });
}

void LevelAddressableManager::OnDestroy() {
  // A later instance may have registered itself already, and its pointer must stay.
  if (instance == this) instance = nullptr;
}

void LevelAddressableManager::Initialize() { StartTask(InitializeAsync()); }

Engine::Task<> LevelAddressableManager::InitializeAsync() {
  initialized = co_await AddressableManager::WaitForInitialize();
  for (const auto& handler : handlers) handler->SubscribeToGameEvents();
  if (auto* content = AddressableManager::Instance())
    Listen(content->OnCatalogueUpdated, &LevelAddressableManager::DownloadAllRequiredLevels);
  DownloadAllRequiredLevels();
  if (!CanRequestInitialDownload())
    Listen<Common::ProgressEarnedGiven>(&LevelAddressableManager::OnProgressEarnedGiven);
}

bool LevelAddressableManager::CanRequestInitialDownload() {
  // With a start level of 10, level 11 gives 11 < 11 and fails, so level 12 is the first that
  // passes.
  return LevelAddressableRemoteData::AddressableStartCachingLevel + 1 < GlobalSaveData::Level.Amount();
}

void LevelAddressableManager::OnProgressEarnedGiven() {
  if (!CanRequestInitialDownload()) return;
  // One pass is enough for crossing the threshold, so the listener takes itself off.
  StopListening<Common::ProgressEarnedGiven>(&LevelAddressableManager::OnProgressEarnedGiven);
  DownloadAllRequiredLevels();
}

void LevelAddressableManager::Request(const ALevelHandler& handler) {
  if (!initialized) return;
  std::set<std::string> missing;
  for (const std::string& id : handler.GetLevelIds()) {
    // Levels on the device are noted too, because ReleaseLevel goes by these notes.
    service.Tracking().AddLevel(id, handler.GameBaseType());
    if (!IsLevelDownloaded(id)) missing.insert(id);
  }
  service.TryDownloadLevels(missing);
}

void LevelAddressableManager::DownloadAllRequiredLevels() {
  for (const auto& handler : handlers) Request(*handler);
}

}  // namespace Game
