#pragma once

#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/event.h"

namespace Game {

/// Something that was loaded, whatever it is.
struct LoadedAsset {
  std::shared_ptr<const void> asset;
  std::type_index type = typeid(void);
  std::string typeName;
  std::int64_t bytes = 0;

  explicit operator bool() const { return asset != nullptr; }
  template <class T>
  std::shared_ptr<const T> As() const {
    return type == typeid(T) ? std::static_pointer_cast<const T>(asset) : nullptr;
  }
};

struct AddressableMemoryStats {
  int TotalLoadedAssets = 0;
  /// The sum of all references.
  int TotalReferencedAssets = 0;
  std::int64_t EstimatedMemoryUsage = 0;
  std::map<std::string, int> AssetCountByType;
};

/// Keeps loaded content as long as somebody holds it: each load adds a reference, each release takes one.
class AssetCache {
 public:
  Engine::Event<std::string> OnAssetReleased;

  /// With one reference more.
  void CacheAsset(const std::string& key, LoadedAsset asset, bool preloaded = false);
  bool IsAssetCached(const std::string& key) const { return entries.contains(key); }
  /// None when it isn't here, or something else. Adds no reference.
  template <class T>
  std::shared_ptr<const T> GetCachedAsset(const std::string& key) const {
    const auto entry = entries.find(key);
    return entry == entries.end() ? nullptr : entry->second.asset.As<T>();
  }
  /// `void` when it isn't here.
  std::type_index TypeOf(const std::string& key) const;
  void IncrementReferenceCount(const std::string& key);
  void ReleaseAsset(const std::string& key);
  void ReleaseAssets(const std::vector<std::string>& keys);
  void ReleaseAllAssets();
  /// Lets go of what at most one holds, and nobody had loaded ahead.
  void ForceCleanup();
  bool IsPreloaded(const std::string& key) const;
  AddressableMemoryStats GetMemoryStats() const;
  std::vector<std::string> Keys() const;

 private:
  struct Entry {
    LoadedAsset asset;
    int references = 0;
    bool preloaded = false;
  };
  std::map<std::string, Entry> entries;
};

}  // namespace Game
