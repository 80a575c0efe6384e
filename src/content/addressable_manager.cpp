/*
 * Runs the life of the content system: it sets up the catalogue at creation, looks for a newer one
 * when the remote config arrives, and drops cache and downloads at the end. Callers reach it
 * through the static instance and should await `WaitForInitialize` before they use content.
 * Removing content goes through the cache first and then the downloads, with the keys taken from
 * the catalogue.
 */
#include "content/addressable_manager.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/signals.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"

namespace Game {

DATA_ASSET(ContentSettings)
COMPONENT(AddressableManager)

void AddressableManager::OnCreate() {
  instance = this;
  Listen<Common::RemoteConfigFetched>([this] { StartTask(CheckCatalogue()); });
  initializing = Initialize();
}

void AddressableManager::OnDestroy() {
  // Cleared only while it still points here, so the end of an older component doesn't unset a
  // newer one.
  if (instance == this) instance = nullptr;
  cache.ReleaseAllAssets();
  downloads.ClearAllDownloadCache();
  initializing.Stop();
}

Engine::Task<bool> AddressableManager::WaitForInitialize() {
  if (!instance) co_return false;
  if (instance->initialized) co_return true;
  // Done but not initialized means the last try failed, so a new one starts; while one still runs,
  // all callers wait for that same one.
  if (instance->initializing.IsDone()) instance->initializing = instance->Initialize();
  // A copy is awaited because the member can be replaced by another try in the meantime.
  const Engine::Task<bool> running = instance->initializing;
  const bool success = co_await running;
  co_return success;
}

Engine::Task<bool> AddressableManager::Initialize() {
  const std::string address = settings ? settings->address : std::string();
  const bool success = co_await system.Initialize(address);
  initialized = success;
  if (!success) Engine::Log::Error("There is no content catalogue");
  co_return success;
}

Engine::Task<> AddressableManager::CheckCatalogue() {
  constexpr std::string_view EverDownloaded = "Addressable_IsEverRemoteCatalogDownloaded";
  if (!initialized || !settings || settings->address.empty()) co_return;
  const bool success = co_await system.CheckForCatalogUpdates();
  Engine::Log::Info(Engine::Format("CheckForCatalogUpdates Status: {0}", success ? "Succeeded" : "Failed"));
  if (!success) co_return;
  // Listeners are told after each successful check, whereas the analytics event below goes out
  // only until the preference is set.
  OnCatalogueUpdated();
  if (Engine::Preferences::GetInt(EverDownloaded) > 0) co_return;
  Engine::Preferences::SetInt(EverDownloaded, 1);
  TallybirdEventHelper::SendAddressableCatalogFetchedEvent();
}

Engine::Task<std::pair<bool, std::int64_t>> AddressableManager::CheckDownloadRequirementsAsync(std::string key) {
  const std::int64_t size = co_await downloads.GetDownloadSizeAsync(std::move(key));
  // An unknown size of -1 gives {false, -1}, so a caller must look at the number before taking
  // false for "nothing to fetch".
  co_return std::pair(size > 0, size);
}

Engine::Task<bool> AddressableManager::RemoveAddressableAsync(std::string label) {
  const std::vector<std::string> keys = system.KeysOf(label);
  // This takes one reference per key; an asset with others stays in memory though its download is
  // cleared.
  cache.ReleaseAssets(keys);
  downloads.ClearDownloadCache(keys);
  if (keys.empty()) AppLog::Warning("No assets found in group: " + label, "RemoveAddressableAsync");
  co_return !keys.empty();
}

Engine::Task<int> AddressableManager::RemoveAddressableAsync(std::vector<std::string> labels) {
  int removed = 0;
  for (const std::string& label : labels) {
    const bool success = co_await RemoveAddressableAsync(label);
    removed += success;
  }
  co_return removed;
}

void AddressableManager::ClearAllCache() {
  cache.ReleaseAllAssets();
  downloads.ClearAllDownloadCache();
  system.ClearAll();
}

ComprehensiveStats AddressableManager::GetComprehensiveStats() const {
  // Taken once, so that the counts and their sum below come from the same moment.
  const OperationStats operations = tracker.GetOperationStats();
  return {cache.GetMemoryStats(), operations, static_cast<int>(downloads.GetDownloadCache().size()),
          operations.ActiveLoadingOperations + operations.ActiveDownloadOperations +
              operations.ActivePreloadOperations};
}

}  // namespace Game
