/*
 * Brings levels onto the device and into memory through the AddressableManager. Background
 * requests gather in one set, which a single coroutine empties one download at a time. A request
 * for a waiting player goes past that set and downloads and loads its level directly. Both kinds
 * of level are released through the same tracking, which lets an asset go when the last game type
 * that wanted it withdraws.
 */
#include "level/content/level_download_service.h"

#include <algorithm>

#include "app/app_log.h"
#include "content/addressable_manager.h"
#include "content/content_signals.h"
#include "content/content_type.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_data.h"

namespace Game {

using Engine::Dispatch;

namespace {

const ContentType levels("level", &ReadLevelData);

}  // namespace

// An unknown id gives false. If StoryBased and SeatLeague both want a level, removing the first
// gives false, and removing the second drops the entry and gives true.
bool LevelTrackingService::RemoveGameBaseType(const std::string& id, GameBaseType type) {
  const auto level = wanted.find(id);
  if (level == wanted.end()) return false;
  level->second.erase(type);
  if (!level->second.empty()) return false;
  wanted.erase(level);
  return true;
}

bool LevelDownloadService::IsLevelDownloaded(const std::string& id) const {
  auto* content = AddressableManager::Instance();
  return content && content->Downloads().IsAssetDownloaded(id);
}

std::shared_ptr<const QuestionBasedLevelData> LevelDownloadService::GetLoadedLevelAsset(
    const std::string& id) const {
  auto* content = AddressableManager::Instance();
  return content ? content->Loader().GetLoadedAsset<QuestionBasedLevelData>(id) : nullptr;
}

// In the background

void LevelDownloadService::TryDownloadLevels(const std::set<std::string>& ids) {
  waiting.insert(ids.begin(), ids.end());
  // A coroutine that still runs finds the new ids by itself, as it looks at the set again after
  // each download. A second one would break the rule of one at a time.
  if (!waiting.empty() && background.IsDone()) background = DownloadLevels();
}

Engine::Task<> LevelDownloadService::DownloadLevels() {
  // At the end of the game content may go first.
  while (!waiting.empty() && AddressableManager::Instance()) {
    // Taken out by value before the wait, since the set may change while the coroutine is
    // suspended. The ids go in sorted order, not in that of the requests, and a failed one isn't
    // put back.
    const std::string id = waiting.extract(waiting.begin()).value();
    const bool success = co_await AddressableManager::Instance()->Downloads().DownloadAssetAsync(id);
    if (!success) AppLog::Warning("Download failed " + id, "DownloadLevelAssetsAsync");
  }
}

// For the player who waits

Engine::Task<bool> LevelDownloadService::TryDownloadAndLoadLevelAsync(std::string id, GameBaseType type,
                                                                      bool showLoading) {
  const bool ready = co_await AddressableManager::WaitForInitialize();
  if (!ready) co_return false;
  tracking.AddLevel(id, type);
  // Kept for the end, because the download changes the answer and only a popup that was asked for
  // is to be disposed of.
  const bool popup = showLoading && !IsLevelDownloaded(id);
  if (popup) Dispatch<RequestAddressableLoadingPopup>(Engine::Completion<>());
  bool loaded = false;
  // Twice when what the device had was damaged.
  for (int round = 0; round < 2 && !loaded; ++round) {
    const bool there = co_await DownloadInTime(std::vector<std::string>(1, id));
    // A failed download ends the attempt. The second round is for a level that arrived but didn't
    // load, whose cache TryLoadDownloadedLevel has cleared.
    if (!there) break;
    loaded = TryLoadDownloadedLevel(id);
  }
  // Over a level that starts it stays until there is something to see.
  if (popup && !loaded) Dispatch<DisposeAddressableLoadingPopup>();
  co_return loaded;
}

bool LevelDownloadService::TryLoadDownloadedLevel(const std::string& id) {
  if (GetLoadedLevelAsset(id)) return true;
  if (!IsLevelDownloaded(id)) return false;
  if (AddressableManager::Instance()->Loader().LoadAsset<QuestionBasedLevelData>(id)) return true;
  AddressableManager::Instance()->Downloads().ClearDownloadCache(id);  // what was kept is broken: fetched anew
  return false;
}

void LevelDownloadService::ReleaseLevel(const std::string& id, GameBaseType type) {
  auto* content = AddressableManager::Instance();
  // The type is withdrawn first, even when the content manager is already gone.
  if (!tracking.RemoveGameBaseType(id, type) || !content) return;
  content->Cache().ReleaseAsset(id);
  // Episodes may be played again, also without a network.
  if (type != GameBaseType::SeriesBased) content->Downloads().ClearDownloadCache(id);
}

}  // namespace Game
