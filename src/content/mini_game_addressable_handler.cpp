/*
 * Fetches a mini-game's content and loads it, in the background or for a player who waits. Both
 * ways go through DownloadContent, which waits until the addressables are initialized, has Fetch
 * bring the keys to the device and then lets the subclass's Load judge what came. Its result tells
 * whether the content was loaded.
 */
#include "content/mini_game_addressable_handler.h"

#include <stdexcept>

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
  // A failed fetch ends the loop at once; content that came but didn't load is fetched and loaded
  // one more time.
  bool there = true, loaded = false;
  // Twice when what the device had was damaged.
  for (int round = 0; round < 2 && there && !loaded; ++round) {
    there = co_await Fetch(showLoading);
    loaded = there && Load(AddressableManager::Instance()->Loader());
  }
  // Reached after success and failure alike, so the popup opened above doesn't stay.
  if (showLoading) Engine::Dispatch<DisposeAddressableLoadingPopup>();
  const std::string failure = "[" + Label() + "] Failed to load MiniGame Content!";
  if (!there)
    AppLog::Error(failure, "DownloadContent");
  else if (!loaded)  // something else was published: the makers hear of it
    AppLog::Exception(std::runtime_error(failure), "DownloadContent");
  co_return loaded;
}

Engine::Task<bool> AMiniGameAddressableHandlerBase::Fetch(bool isWaitedFor) {
  const std::vector<std::string> keys = Keys();
  if (isWaitedFor) {
    const bool inTime = co_await DownloadInTime(keys);
    co_return inTime;
  }
  for (const std::string& key : keys) {
    // Asked for anew with each key, as the manager may go away while a download is awaited.
    auto* content = AddressableManager::Instance();
    if (!content) co_return false;  // the game ends
    const bool there = co_await content->Downloads().DownloadAssetAsync(key);
    if (!there) co_return false;
  }
  co_return true;
}

}  // namespace Game
