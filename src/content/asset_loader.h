#pragma once

#include <algorithm>
#include <optional>

#include "content/asset_cache.h"
#include "content/content_system.h"
#include "content/operation_tracker.h"
#include "engine/core/object.h"

namespace Game {

/// Reads content that is on the device. Each successful load holds one reference, to be given back with one
/// `AssetCache::ReleaseAsset`.
class AssetLoader {
 public:
  using Progress = ContentSystem::Progress;

  AssetLoader(const ContentSystem& system, AssetCache& cache, OperationTracker& tracker)
      : system(system), cache(cache), tracker(tracker) {}

  /// Told for what came from the device, not for what was loaded already.
  Engine::Event<std::string> OnAssetLoaded;
  /// Key and reason.
  Engine::Event<std::string, std::string> OnLoadingFailed;

  /// None when it can't be loaded, or is something else.
  template <class T>
  std::shared_ptr<const T> LoadAsset(const std::string& key) {
    return Load(key, typeid(T)) ? cache.GetCachedAsset<T>(key) : nullptr;
  }
  template <class T>
  Engine::Task<std::shared_ptr<const T>> LoadAssetAsync(std::string key, Progress progress = {}) {
    auto asset = LoadAsset<T>(key);
    if (asset && progress) progress(1);
    co_return asset;
  }

  // Many at once take a frame for each that has to be read.

  /// First those that were loaded already, then the others; none for each that can't be.
  template <class T>
  Engine::Task<std::vector<std::shared_ptr<const T>>> LoadAssetsAsync(std::vector<std::string> keys) {
    const auto isThere = [this](const std::string& key) { return GetLoadedAsset<T>(key) != nullptr; };
    const auto others = std::stable_partition(keys.begin(), keys.end(), isThere);
    std::vector<std::shared_ptr<const T>> assets;
    for (auto key = keys.begin(); key != keys.end(); ++key) {
      if (key > others) co_await Engine::NextFrame();
      assets.push_back(LoadAsset<T>(*key));
    }
    co_return assets;
  }
  /// Those of the label that are a `T`.
  template <class T>
  Engine::Task<std::vector<std::shared_ptr<const T>>> LoadAssetsByLabelAsync(std::string label) {
    auto assets = co_await LoadAssetsAsync<T>(system.KeysOf(label));
    std::erase(assets, nullptr);
    co_return assets;
  }
  /// Ahead of time: they stay when unused ones go.
  Engine::Task<> PreloadAssetsAsync(std::vector<std::string> keys);

  /// A new tree at the end of `parent`'s children, from a template; none when that can't be loaded. It stands where
  /// the template has it, or at this place in the world.
  Engine::Task<Engine::Ref<Engine::Object>> LoadAndInstantiateAsync(std::string key,
                                                                    Engine::Ref<Engine::Object> parent,
                                                                    std::optional<Engine::Vec3> place = {},
                                                                    float rotation = 0);

  bool IsAssetLoaded(const std::string& key) const { return cache.IsAssetCached(key); }
  bool AreAssetsLoaded(const std::vector<std::string>& keys) const {
    return std::ranges::all_of(keys, [this](const std::string& key) { return IsAssetLoaded(key); });
  }
  /// Adds no reference, and reads nothing.
  template <class T>
  std::shared_ptr<const T> GetLoadedAsset(const std::string& key) const {
    return cache.GetCachedAsset<T>(key);
  }
  /// Without those that aren't there.
  template <class T>
  std::vector<std::shared_ptr<const T>> GetLoadedAssets(const std::vector<std::string>& keys) const {
    std::vector<std::shared_ptr<const T>> assets;
    for (const std::string& key : keys)
      if (auto asset = GetLoadedAsset<T>(key)) assets.push_back(std::move(asset));
    return assets;
  }

 private:
  bool Load(const std::string& key, std::type_index type);
  LoadedAsset Read(const std::string& key, std::string& error) const;

  const ContentSystem& system;
  AssetCache& cache;
  OperationTracker& tracker;
};

}  // namespace Game
