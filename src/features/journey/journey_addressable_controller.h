#pragma once

#include <memory>
#include <set>

#include "engine/core/component.h"
#include "features/journey/journey_memory_manager.h"
#include "features/journey/journey_storage_manager.h"

namespace Game {

/// Brings the pictures of places onto the device and behind the menu. There is always one: the chosen place, or the
/// nearest that is here while that one isn't. Only a picture that is ready takes the place of another.
class JourneyAddressableController : public Engine::Component {
 public:
  /// Both have to stay.
  void Boot(const JourneyDefaultsSO& defaults, const JourneyItems& items);
  /// A first picture is there, or there is none.
  const Engine::Task<bool>& PrimaryReadyTask() const { return primaryReady; }

  const JourneyStorageManager& Storage() const { return *storage; }
  Engine::SpriteRef PrimarySprite() const { return memory.Primary().sprite.get(); }
  const std::string& PrimaryItemId() const { return memory.Primary().itemId; }
  bool IsLoaded(const std::string& id) const { return static_cast<bool>(memory.Find(id)); }
  /// Another place than the chosen one is shown, as that one isn't here.
  bool FallbackUsed() const;
  void ReleaseDeferredPrimary() { memory.ReleaseDeferredPrimary(); }

  /// Fetches it when it isn't here. None when that fails.
  Engine::Task<JourneyPicture> TryLoadItemSprite(std::string id);
  void SetPrimary(JourneyPicture picture);
  /// Shows what is chosen now, or the nearest place while that one can't be had; and goes on trying.
  void ShowSelected();
  /// The chosen one has come meanwhile. False when nothing changes.
  Engine::Task<bool> TrySwapPrimaryToSelectedAsync();

  /// The player has reached a place: as soon as its picture is here, it is told. `isNew`: in this run.
  void PrepareUnlocked(bool isNew);
  bool IsPreparingUnlocked() const { return unlocking.IsRunning(); }
  /// Once for each, until `ResetUnlockDispatchGuard`.
  bool TryDispatchUnlockSignal(const std::string& id);
  void ResetUnlockDispatchGuard() { unlockDispatchedForId.clear(); }

  /// The story is at another place, or another one was chosen: other pictures are worth keeping.
  void SyncStorage();

  /// The postcards. They stay in memory once they were seen.
  Engine::Task<Engine::SpriteRef> TryLoadThumbnailSprite(std::string id);
  bool AreThumbnailsReady() const;
  /// Fetches those that are missing. The list of places doesn't open without them.
  void SyncThumbnails();

 private:
  Engine::Task<> Start(Engine::Completion<bool> settled);
  /// What is on the device; at once when it is in memory.
  Engine::Task<JourneyPicture> Load(std::string id);
  Engine::Task<> ShowNearest();
  Engine::Task<> BringSelected(std::string id);
  Engine::Task<> BringUnlocked(std::string id, bool isNew);
  Engine::Task<> Sync();
  Engine::Task<> FetchThumbnails();
  std::set<std::string> GetKeepSet() const;
  std::string ThumbnailKey(const std::string& id) const;

  const JourneyDefaultsSO* defaults = nullptr;
  const JourneyItems* items = nullptr;
  std::unique_ptr<JourneyStorageManager> storage;
  JourneyMemoryManager memory;
  Engine::OrderedMap<std::string, JourneyPicture> thumbnails;

  Engine::Task<bool> primaryReady;
  Engine::Routine selecting, unlocking, syncing, fetchingThumbnails;
  std::string unlockDispatchedForId;
  bool isSyncWanted = false;
  BOOST_DESCRIBE_CLASS(JourneyAddressableController, (), (), (), ())
};

}  // namespace Game
