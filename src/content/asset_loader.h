#pragma once

#include "content/asset_cache.h"
#include "content/content_system.h"
#include "content/operation_tracker.h"

namespace Game {

/// Reads content that is on the device. Each successful load holds one reference, to be given back with one
/// `AssetCache::ReleaseAsset`.
class AssetLoader {
 public:
  AssetLoader(const ContentSystem& system, AssetCache& cache, OperationTracker& tracker)
      : system(system), cache(cache), tracker(tracker) {}

  /// Told for what came from the device, not for what was loaded already.
  Engine::Event<std::string> OnAssetLoaded;
  /// Key and reason.
  Engine::Event<std::string, std::string> OnLoadingFailed;

  /// None when it can't be loaded, or is something else.
  template <class T>
  std::shared_ptr<const T> LoadAsset(const std::string& key) {
    const LoadedAsset* asset = Load(key, typeid(T));
    return asset ? asset->As<T>() : nullptr;
  }
  /// Those of the label that are a `T`.
  template <class T>
  std::vector<std::shared_ptr<const T>> LoadAssetsByLabel(std::string_view label) {
    std::vector<std::shared_ptr<const T>> assets;
    for (const std::string& key : system.KeysOf(label))
      if (auto asset = LoadAsset<T>(key)) assets.push_back(std::move(asset));
    return assets;
  }
  /// Ahead of time: they stay when unused ones go.
  void PreloadAssets(const std::vector<std::string>& keys);

 private:
  const LoadedAsset* Load(const std::string& key, std::type_index type);
  LoadedAsset Read(const std::string& key, std::string& error) const;

  const ContentSystem& system;
  AssetCache& cache;
  OperationTracker& tracker;
};

}  // namespace Game
