/*
 * Brings pictures from the device or a download into memory and decides which one is primary. Boot
 * has to come first, as it sets the data and the storage that the rest reads; its coroutine shows
 * a first picture, reports on it, and then starts the slower work on the selected picture, the
 * unlocked one, storage and thumbnails. The coroutines share the save data, which can change while
 * they wait, so ids are copied and some steps compare them again afterwards.
 */
#include "features/journey/journey_addressable_controller.h"

#include <algorithm>

#include "app/app_manager.h"
#include "content/addressable_manager.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "features/journey/journey_signals.h"

namespace Game {

COMPONENT(JourneyAddressableController)

using Engine::Dispatch;
using Engine::Task;
using Save = JourneySaveData;

void JourneyAddressableController::Boot(const JourneyDefaultsSO& theDefaults, const JourneyItems& theItems) {
  defaults = &theDefaults;
  items = &theItems;
  storage = std::make_unique<JourneyStorageManager>(theDefaults, theItems);
  // Two ends of one result: others wait on the task, and Start settles it through the completion.
  auto [ready, settled] = Engine::Pending<bool>();
  primaryReady = ready;
  StartTask(Start(std::move(settled)));
}

Task<> JourneyAddressableController::Start(Engine::Completion<bool> settled) {
  const bool hasContent = co_await AddressableManager::WaitForInitialize();
  if (hasContent) storage->ClearOrphanedBundles();
  JourneyPicture chosen;
  // A selection that isn't on the device isn't waited for here. The picture stays empty, and the
  // nearest available place is shown first.
  if (storage->IsBgAvailable(Save::_currentSelectedItemId)) chosen = co_await Load(Save::_currentSelectedItemId);
  if (chosen)
    SetPrimary(std::move(chosen));
  else
    co_await ShowNearest();
  // Settled with false as well, so that whoever waits for the first picture is released even when
  // none could be loaded.
  settled(PrimarySprite() != nullptr);
  if (PrimarySprite()) Dispatch<JourneyModeInitialized>();
  if (FallbackUsed()) ShowSelected();
  PrepareUnlocked(false);
  SyncStorage();
  SyncThumbnails();
}

// What is shown

bool JourneyAddressableController::FallbackUsed() const {
  return !Save::_currentSelectedItemId.empty() && PrimaryItemId() != Save::_currentSelectedItemId;
}

void JourneyAddressableController::SetPrimary(JourneyPicture picture) {
  // An empty picture or the place already shown is dropped, so the signal goes out only when the
  // place changes.
  if (!picture || picture.itemId == PrimaryItemId()) return;
  memory.SetPrimary(std::move(picture));
  Dispatch<JourneyPrimaryBgChanged>();
}

Task<JourneyPicture> JourneyAddressableController::Load(std::string id) {
  JourneyPicture picture = memory.Find(id);
  if (!picture) picture = co_await JourneyMemoryManager::LoadAsync(id, storage->BgKey(id));
  co_return picture;
}

Task<JourneyPicture> JourneyAddressableController::TryLoadItemSprite(std::string id) {
  JourneyPicture picture = memory.Find(id);
  if (picture) co_return picture;
  const bool isThere = co_await storage->EnsureDownloadedAsync(id);
  // Being on the device doesn't mean that it loads, so the warning below covers both failures.
  if (isThere) picture = co_await Load(id);
  if (!picture) Engine::Log::Warning("[Journey] Could not download selected item: " + id);
  co_return picture;
}

Task<> JourneyAddressableController::ShowNearest() {
  const std::vector<std::string> ids = items->Nearest(Save::currentItemIndex);
  for (const std::string& id : ids) {
    // Nothing is downloaded here. A place that fails to load passes the turn to the next, and if
    // none loads the primary stays as it was.
    if (id == Save::_currentSelectedItemId || !storage->IsBgAvailable(id)) continue;
    JourneyPicture picture = co_await Load(id);
    if (!picture) continue;
    SetPrimary(std::move(picture));
    co_return;
  }
}

void JourneyAddressableController::ShowSelected() {
  // An earlier selection still waiting for its download could otherwise put its own picture in
  // place later.
  selecting.Stop();
  selecting = StartTask(BringSelected(Save::_currentSelectedItemId));
}

Task<> JourneyAddressableController::BringSelected(std::string id) {
  if (id.empty()) co_return;
  // Read before the first wait, as the state can be another one when the download ends.
  const bool isBooting = AppManager::CurrentAppState() == AppState::Loading;
  JourneyPicture picture = co_await TryLoadItemSprite(id);
  if (picture) co_return SetPrimary(std::move(picture));
  if (!isBooting) co_await ShowNearest();
  // The selection may have changed during the retries, so the swap below reads the saved id afresh
  // instead of being handed this one.
  const bool isThere = co_await storage->EnsureDownloadedWithRetryAsync(id);
  // In front of the player it isn't changed without being asked for: that waits for the next return to the menu.
  if (isThere && AppManager::CurrentAppState() == AppState::Loading) co_await TrySwapPrimaryToSelectedAsync();
}

Task<bool> JourneyAddressableController::TrySwapPrimaryToSelectedAsync() {
  // A copy, because the selection can change during the load. The comparison afterwards then drops
  // a picture that is no longer wanted.
  const std::string id = Save::_currentSelectedItemId;
  if (!FallbackUsed() || !storage->IsBgAvailable(id)) co_return false;
  JourneyPicture picture = co_await Load(id);
  if (!picture || id != Save::_currentSelectedItemId) co_return false;
  SetPrimary(std::move(picture));
  co_return true;
}

// What was reached

void JourneyAddressableController::PrepareUnlocked(bool isNew) {
  // Stopped even when the saved id is empty, so a call after the id was cleared cancels the
  // waiting.
  unlocking.Stop();
  const std::string id = Save::_currentlyAnimatableUnlockedItemId;
  if (!id.empty()) unlocking = StartTask(BringUnlocked(id, isNew));
}

Task<> JourneyAddressableController::BringUnlocked(std::string id, bool isNew) {
  JourneyPicture picture = memory.Find(id);
  if (!picture) {
    const bool isThere = co_await storage->EnsureDownloadedWithRetryAsync(id);
    if (isThere) picture = co_await Load(id);
    // It can be chosen all the same, without a feast. What was left from the last run has another try in the next.
    if (!picture && isNew && Save::_currentlyAnimatableUnlockedItemId == id)
      Save::Set(Save::_currentlyAnimatableUnlockedItemId, "");
    if (!picture) co_return;
    // Stored before the signal goes out, so that listeners don't hear of a picture that isn't held
    // yet.
    memory.SetAnimated(std::move(picture));
  }
  TryDispatchUnlockSignal(id);
}

bool JourneyAddressableController::TryDispatchUnlockSignal(const std::string& id) {
  // Only the last id is remembered: a, a sends one signal, while a, b, a sends three.
  if (id.empty() || id == unlockDispatchedForId) return false;
  // Noted before the dispatch, so a listener that comes back here with the same id doesn't send it
  // twice.
  unlockDispatchedForId = id;
  Dispatch<JourneyItemUnlockedAndCached>(id);
  return true;
}

// What is kept on the device

std::set<std::string> JourneyAddressableController::GetKeepSet() const {
  std::set<std::string> keep(Save::recentSelectedItemIds.begin(), Save::recentSelectedItemIds.end());
  // With a current index of 3 and a preload count of 2, the places with index 3, 4 and 5 are kept.
  // An index below 0 adds none.
  for (const JourneyItemData& item : items->All())
    if (Save::currentItemIndex >= 0 && item.index >= Save::currentItemIndex &&
        item.index <= Save::currentItemIndex + defaults->upcomingPreloadCount)
      keep.insert(item.id);
  keep.insert({Save::_currentlyAnimatableUnlockedItemId, Save::_currentSelectedItemId, PrimaryItemId(),
               memory.Animated().itemId});
  // Some of the ids above may be empty, and storage would be handed that as a place.
  keep.erase("");
  return keep;
}

void JourneyAddressableController::SyncStorage() {
  // Raised before the check, so a running sync sees it and goes round again instead of a second
  // one starting beside it.
  isSyncWanted = true;
  if (!syncing.IsRunning()) syncing = StartTask(Sync());
}

Task<> JourneyAddressableController::Sync() {
  // The request is taken down before the work. Three calls during one round therefore lead to a
  // single further round.
  while (std::exchange(isSyncWanted, false)) {
    co_await storage->PreDownloadAsync(GetKeepSet());
    storage->Cleanup(GetKeepSet());  // another place may have been chosen meanwhile
  }
}

// Postcards

std::string JourneyAddressableController::ThumbnailKey(const std::string& id) const {
  const auto* visual = defaults->itemVisualDataDict.Find(id);
  return visual ? visual->thumbnailSpriteName : std::string();
}

Task<Engine::SpriteRef> JourneyAddressableController::TryLoadThumbnailSprite(std::string id) {
  if (const JourneyPicture* known = thumbnails.Find(id)) co_return known->sprite.get();
  const std::string key = ThumbnailKey(id);
  auto* content = AddressableManager::Instance();
  if (key.empty() || !content) co_return nullptr;
  const bool isThere = co_await content->Downloads().DownloadAssetAsync(key);
  if (!isThere) co_return nullptr;
  const JourneyPicture picture = co_await JourneyMemoryManager::LoadAsync(id, key);
  // A failed load isn't stored, so the next call tries again.
  if (picture) thumbnails.Set(id, picture);
  co_return picture.sprite.get();
}

bool JourneyAddressableController::AreThumbnailsReady() const {
  auto* content = AddressableManager::Instance();
  const auto& all = defaults->itemVisualDataDict;
  // Without a content manager the answer is no; with one and an empty dictionary it is yes, as
  // all_of over nothing is true.
  return content && std::all_of(all.begin(), all.end(), [&](const auto& entry) {
           return content->Downloads().IsAssetDownloaded(entry.second.thumbnailSpriteName);
         });
}

void JourneyAddressableController::SyncThumbnails() {
  if (!AreThumbnailsReady() && !fetchingThumbnails.IsRunning()) fetchingThumbnails = StartTask(FetchThumbnails());
}

Task<> JourneyAddressableController::FetchThumbnails() {
  for (const auto& [id, visual] : defaults->itemVisualDataDict) {
    // One after another: a thumbnail that needs its retries holds up those behind it, but a failed
    // one doesn't end the loop.
    const bool isThere = co_await JourneyStorageManager::FetchWithRetry(visual.thumbnailSpriteName);
    if (!isThere)
      Engine::Log::Warning("[Journey] Failed to download direct thumbnail after retries: " +
                           visual.thumbnailSpriteName);
  }
}

}  // namespace Game
