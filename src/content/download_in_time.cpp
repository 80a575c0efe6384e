/*
 * Fetches several keys in turn for a waiting player, under one common deadline. Each round first
 * ends an older download that seems stuck, then joins or starts one and races it against the time
 * left. The manager may vanish during a wait, so it is held by a Ref and checked again afterwards.
 */
#include "content/download_in_time.h"

#include "app/app_log.h"
#include "content/addressable_manager.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(LevelAddressableRemoteData)

namespace {

/// What was begun before the player came may hang in a connection that is gone: a new one continues it.
Engine::Task<> EndDeadDownload(std::string key) {
  constexpr float patience = 3;
  const Engine::Ref<AddressableManager> content(AddressableManager::Instance());
  if (!content || !content->Downloads().IsDownloadInProgress(key)) co_return;
  const Engine::Task<bool> older = content->Downloads().WaitForDownloadToComplete(key);
  const bool isOver = co_await Engine::EndsWithin(older, patience);
  if (!isOver && content) content->Downloads().CancelDownload(key);
}

}  // namespace

Engine::Task<bool> DownloadInTime(std::vector<std::string> keys) {
  // Fixed once for all keys, including the patience for older downloads: with 15 seconds, a first
  // key that takes 10 leaves 5 for the rest.
  const double latest = Engine::Time::UnscaledNow() + LevelAddressableRemoteData::AddressableLoadingLevelTimeout;
  for (const std::string& key : keys) {
    co_await EndDeadDownload(key);
    const Engine::Ref<AddressableManager> content(AddressableManager::Instance());
    if (!content) co_return false;  // the game ends
    const Engine::Task<bool> download = content->Downloads().DownloadAssetAsync(key);
    const bool inTime =
        co_await Engine::EndsWithin(download, static_cast<float>(latest - Engine::Time::UnscaledNow()));
    if (!content) co_return false;
    if (!inTime) {
      AppLog::Warning("Download timed out or was cancelled for " + key, "DownloadInTime");
      // Cancelled first, because DownloadAssetsAsync skips keys that are still active.
      content->Downloads().CancelDownload(key);
      content->Downloads().DownloadAssetsAsync(keys).Forget();
    }
    if (!inTime || !download.Result().value_or(false)) co_return false;
  }
  co_return true;
}

}  // namespace Game
