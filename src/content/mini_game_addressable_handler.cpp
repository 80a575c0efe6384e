#include "content/mini_game_addressable_handler.h"

#include "app/app_log.h"
#include "content/level_download_service.h"
#include "engine/core/signal.h"
#include "level/core/gameplay_signals.h"

namespace Game {

void AMiniGameAddressableHandlerBase::TryDownloadContent(bool showLoading) {
  if (!IsContentReady() && background.IsDone()) background = DownloadContent(showLoading);
}

Engine::Task<bool> AMiniGameAddressableHandlerBase::DownloadContent(bool showLoading) {
  if (IsContentReady()) co_return true;
  const bool ready = co_await AddressableManager::WaitForInitialize();
  if (!ready) co_return false;
  auto& content = *AddressableManager::Instance();
  if (showLoading) Engine::Dispatch<RequestAddressableLoadingPopup>(Engine::Completion<>());
  const Engine::Task<bool> download = content.Downloads().DownloadAssetAsync(Label());
  const auto limit = static_cast<float>(LevelAddressableRemoteData::AddressableLoadingLevelTimeout);
  const bool inTime = co_await Engine::EndsWithin(download, limit);
  if (showLoading) Engine::Dispatch<DisposeAddressableLoadingPopup>();
  const bool loaded = inTime && download.Result().value_or(false) && Load(content.Loader());
  if (!loaded) AppLog::Error("[" + Label() + "] Failed to load MiniGame Content!", "DownloadContent");
  co_return loaded;
}

}  // namespace Game
