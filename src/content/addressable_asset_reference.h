#pragma once

#include <memory>
#include <string>

#include "content/addressable_manager.h"
#include "engine/core/log.h"

namespace Game {

/// A field that names one piece of content. However often it is asked to load, it holds one reference.
template <class T>
class AddressableAssetReference {
 public:
  AddressableAssetReference() = default;
  explicit AddressableAssetReference(std::string key) : assetKey(std::move(key)) {}
  AddressableAssetReference(const AddressableAssetReference&) = delete;
  AddressableAssetReference& operator=(const AddressableAssetReference&) = delete;
  ~AddressableAssetReference() { Release(); }

  const std::string& AssetKey() const { return assetKey; }
  bool IsLoaded() const { return loadedAsset != nullptr; }
  const std::shared_ptr<const T>& Asset() const { return loadedAsset; }

  /// None, and a message, when it can't be loaded; the next call tries again.
  Engine::Task<std::shared_ptr<const T>> LoadAsync() {
    if (IsLoaded()) co_return loadedAsset;
    AddressableManager* content = AddressableManager::Instance();
    if (assetKey.empty())
      Engine::Log::Error("Asset key is null or empty");
    else if (!content)
      Engine::Log::Error("Failed to load asset " + assetKey + ": there is no content");
    else
      loadedAsset = content->Loader().template LoadAsset<T>(assetKey);
    co_return loadedAsset;
  }
  void Release() {
    if (!std::exchange(loadedAsset, nullptr)) return;
    if (AddressableManager* content = AddressableManager::Instance()) content->Cache().ReleaseAsset(assetKey);
  }

 private:
  std::string assetKey;
  std::shared_ptr<const T> loadedAsset;
};

}  // namespace Game
