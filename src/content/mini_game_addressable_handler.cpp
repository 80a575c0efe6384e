#include "content/mini_game_addressable_handler.h"

#include "app/app_log.h"
#include "content/content_signals.h"
#include "content/download_in_time.h"
#include "engine/core/signal.h"

namespace Game {

void AMiniGameAddressableHandlerBase::TryDownloadContent(bool showLoading) {
  if (!IsContentReady() && background.IsDone()) background = DownloadContent(showLoading);
}

Engine::Task<bool> AMiniGameAddressableHandlerBase::DownloadContent(bool showLoading) {
  if (IsContentReady()) co_return true;
  const bool ready = co_await AddressableManager::WaitForInitialize();
  if (!ready) co_return false;
  if (showLoading) Engine::Dispatch<RequestAddressableLoadingPopup>(Engine::Completion<>());
  bool loaded = false;
  // Twice when what the device had was damaged.
  for (int round = 0; round < 2 && !loaded; ++round) {
    const bool there = co_await Fetch();
    if (!there) break;
    loaded = Load(AddressableManager::Instance()->Loader());
  }
  if (showLoading) Engine::Dispatch<DisposeAddressableLoadingPopup>();
  if (!loaded) AppLog::Error("[" + Label() + "] Failed to load MiniGame Content!", "DownloadContent");
  co_return loaded;
}

Engine::Task<bool> AMiniGameAddressableHandlerBase::Fetch() {
  for (const std::string& key : Keys()) {
    const bool there = co_await DownloadInTime(key);
    if (!there) co_return false;
  }
  co_return true;
}

}  // namespace Game
