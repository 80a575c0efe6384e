#include "content/download_in_time.h"

#include "app/app_log.h"
#include "content/addressable_manager.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(LevelAddressableRemoteData)

Engine::Task<bool> DownloadInTime(std::vector<std::string> keys) {
  const double latest = Engine::Time::UnscaledNow() + LevelAddressableRemoteData::AddressableLoadingLevelTimeout;
  for (const std::string& key : keys) {
    auto* content = AddressableManager::Instance();
    if (!content) co_return false;  // the game ends
    const Engine::Task<bool> download = content->Downloads().DownloadAssetAsync(key);
    const bool inTime =
        co_await Engine::EndsWithin(download, static_cast<float>(latest - Engine::Time::UnscaledNow()));
    if (!inTime) {
      AppLog::Warning("Download timed out or was cancelled for " + key, "DownloadInTime");
      content->Downloads().CancelDownload(key);
      content->Downloads().DownloadAssetsAsync(keys).Forget();
    }
    if (!inTime || !download.Result().value_or(false)) co_return false;
  }
  co_return true;
}

}  // namespace Game
