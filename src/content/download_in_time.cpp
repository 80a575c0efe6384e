#include "content/download_in_time.h"

#include "app/app_log.h"
#include "content/addressable_manager.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(LevelAddressableRemoteData)

Engine::Task<bool> DownloadInTime(std::string key) {
  auto* content = AddressableManager::Instance();
  if (!content) co_return false;  // the game ends
  const Engine::Task<bool> download = content->Downloads().DownloadAssetAsync(key);
  const auto limit = static_cast<float>(LevelAddressableRemoteData::AddressableLoadingLevelTimeout);
  const bool inTime = co_await Engine::EndsWithin(download, limit);
  if (!inTime) {
    AppLog::Warning("Download timed out or was cancelled for " + key, "DownloadInTime");
    content->Downloads().CancelDownload(key);
  }
  co_return inTime&& download.Result().value_or(false);
}

}  // namespace Game
