#pragma once

#include <boost/describe/class.hpp>

#include "content/asset_loader.h"
#include "content/download_manager.h"
#include "engine/core/component.h"

namespace Game {

/// Where content comes from. Empty: only what ships with the game.
struct ContentSettings {
  std::string address;
  BOOST_DESCRIBE_CLASS(ContentSettings, (), (address), (), ())
};

/// All that is known of content at this moment.
struct ComprehensiveStats {
  AddressableMemoryStats MemoryStats;
  Game::OperationStats OperationStats;
  int DownloadCacheCount = 0, ActiveOperationsCount = 0;
};

/// Content that is named by keys: found, fetched, loaded, kept and released.
///
///   if (!co_await AddressableManager::WaitForInitialize()) co_return false;
///   auto& content = *AddressableManager::Instance();
///   if (!co_await content.Downloads().DownloadAssetAsync(key)) co_return false;
///   const auto level = content.Loader().LoadAsset<QuestionBasedLevelData>(key);   // and
///   `Cache().ReleaseAsset(key)`
class AddressableManager : public Engine::Component {
 public:
  static AddressableManager* Instance() { return instance; }
  /// False when there is no catalogue; the next call tries again.
  static Engine::Task<bool> WaitForInitialize();
  bool IsInitialized() const { return initialized; }

  /// The server's catalogue has come: there may be more than before.
  Engine::Event<> OnCatalogueUpdated;

  ContentSystem& System() { return system; }
  OperationTracker& Operations() { return tracker; }
  AssetCache& Cache() { return cache; }
  DownloadManager& Downloads() { return downloads; }
  AssetLoader& Loader() { return loader; }

  /// Fetches what is missing first; none when that fails.
  template <class T>
  Engine::Task<std::shared_ptr<const T>> DownloadAndLoadAssetAsync(std::string key,
                                                                   DownloadManager::Progress progress = {}) {
    std::shared_ptr<const T> asset;
    const bool there = co_await downloads.DownloadAssetAsync(key, std::move(progress));
    if (there) asset = loader.LoadAsset<T>(key);
    co_return asset;
  }
  /// All of them or, when one can't be fetched, none.
  template <class T>
  Engine::Task<std::vector<std::shared_ptr<const T>>> DownloadAndLoadAssetsAsync(
      std::vector<std::string> keys, DownloadManager::Progress progress = {}) {
    std::vector<std::shared_ptr<const T>> assets;
    const bool there = co_await downloads.DownloadAssetsAsync(keys, std::move(progress));
    if (there) assets = co_await loader.LoadAssetsAsync<T>(std::move(keys));
    co_return assets;
  }
  /// Whether something has to be fetched, and how many bytes; -1 when that can't be told.
  Engine::Task<std::pair<bool, std::int64_t>> CheckDownloadRequirementsAsync(std::string key);
  /// Takes one reference of each, and everything of that label from the device. False when there is no such label.
  Engine::Task<bool> RemoveAddressableAsync(std::string label);
  /// How many of the labels there were.
  Engine::Task<int> RemoveAddressableAsync(std::vector<std::string> labels);
  void ClearAllCache();
  ComprehensiveStats GetComprehensiveStats() const;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  Engine::Task<bool> Initialize();
  Engine::Task<> CheckCatalogue();

  static inline AddressableManager* instance = nullptr;
  const ContentSettings* settings = nullptr;

  ContentSystem system;
  OperationTracker tracker;
  AssetCache cache;
  DownloadManager downloads{system, tracker};
  AssetLoader loader{system, cache, tracker};
  Engine::Task<bool> initializing;
  bool initialized = false;
  BOOST_DESCRIBE_CLASS(AddressableManager, (), (), (), (settings))
};

}  // namespace Game
