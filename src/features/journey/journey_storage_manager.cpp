/*
 * Finds out whether a place's picture is on the device, fetches it, and gives up its room again.
 * An item id leads through BgKey to the key of its picture, and downloads work with that key.
 * After a successful fetch the pair of id and key goes into the saved map cachedItemBgMap, and
 * both Cleanup and ClearOrphanedBundles walk that map to decide what to drop. Local items skip
 * fetching altogether.
 */
#include "features/journey/journey_storage_manager.h"

#include "content/addressable_manager.h"
#include "engine/core/log.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::Task;
using Save = JourneySaveData;

namespace {

DownloadManager* Downloads() {
  auto* content = AddressableManager::Instance();
  return content ? &content->Downloads() : nullptr;
}

Task<bool> Fetch(std::string key) {
  const bool isReady = co_await AddressableManager::WaitForInitialize();
  // Without an initialised content manager, or for a place without a picture, the result is false
  // and no download begins.
  if (!isReady || key.empty()) co_return false;
  const bool isThere = co_await Downloads()->DownloadAssetAsync(key);
  co_return isThere;
}

}  // namespace

std::string JourneyStorageManager::BgKey(const std::string& id) const {
  const auto* visual = defaults.itemVisualDataDict.Find(id);
  return visual ? visual->bgSpriteName : std::string();
}

bool JourneyStorageManager::IsLocalItem(const std::string& id) const {
  const JourneyItemData* item = items.Find(id);
  // With a localItemCount of 3, index 2 is local and index 3 isn't. An unknown id is never local.
  return item && item->index < defaults.localItemCount;
}

bool JourneyStorageManager::IsBgAvailable(const std::string& id) const {
  return IsLocalItem(id) || (Downloads() && Downloads()->IsAssetDownloaded(BgKey(id)));
}

Task<bool> JourneyStorageManager::EnsureDownloadedAsync(std::string id) {
  if (IsLocalItem(id)) co_return true;
  const bool isThere = co_await Fetch(BgKey(id));
  if (isThere) MarkBgCached(id);
  co_return isThere;
}

Task<bool> JourneyStorageManager::EnsureDownloadedWithRetryAsync(std::string id) {
  if (IsLocalItem(id)) co_return true;
  const bool isThere = co_await FetchWithRetry(BgKey(id));
  if (isThere) MarkBgCached(id);
  co_return isThere;
}

Task<bool> JourneyStorageManager::FetchWithRetry(std::string key) {
  if (key.empty()) co_return false;
  for (int attempt = 0; attempt < JourneyRemoteConfig::JourneyDownloadRetryMaxAttempts; ++attempt) {
    const bool isThere = co_await Fetch(key);
    if (isThere) co_return true;
    // The pause follows each failed try, the last one included: 3 attempts at 5 seconds give false
    // after 15 seconds of pauses plus the tries themselves. With 0 attempts nothing is tried.
    co_await Engine::Seconds(JourneyRemoteConfig::JourneyDownloadRetryIntervalSeconds);
  }
  co_return false;
}

// Room on the device

void JourneyStorageManager::MarkBgCached(const std::string& id) {
  const std::string key = BgKey(id);
  // A pair that is already noted causes no further save.
  if (Save::cachedItemBgMap.Get(id) == key) return;
  Save::cachedItemBgMap.Set(id, key);
  SDK::SaveManager::SaveField(&Save::cachedItemBgMap);
}

void JourneyStorageManager::Forget(const std::string& id) {
  // The key comes from the saved map and not from BgKey, which may name another picture by now or
  // none. It has to be read before the entry is erased.
  const std::string key = Save::cachedItemBgMap.Get(id);
  if (Downloads()) Downloads()->ClearDownloadCache(key);
  Save::cachedItemBgMap.Erase(id);
  SDK::SaveManager::SaveField(&Save::cachedItemBgMap);
}

Task<> JourneyStorageManager::PreDownloadAsync(std::set<std::string> keep) {
  for (const std::string& id : keep) {
    // A place without a picture would otherwise be logged as a failed fetch.
    if (BgKey(id).empty()) continue;
    const bool isThere = co_await EnsureDownloadedAsync(id);
    if (!isThere) Engine::Log::Info("[Journey] Not fetched ahead: " + id);
  }
}

void JourneyStorageManager::Cleanup(const std::set<std::string>& keep) {
  // Loops over a copy, because Forget erases from the saved map during the loop.
  for (const auto& [id, key] : Engine::OrderedMap<std::string, std::string>(Save::cachedItemBgMap))
    if (!keep.contains(id) && !IsLocalItem(id)) Forget(id);
}

void JourneyStorageManager::ClearOrphanedBundles() {
  // A place that is gone has an empty BgKey, and a changed one has a new key; either differs from
  // the key that was saved.
  for (const auto& [id, key] : Engine::OrderedMap<std::string, std::string>(Save::cachedItemBgMap))
    if (BgKey(id) != key) Forget(id);
}

}  // namespace Game
