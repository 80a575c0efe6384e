#include "content/asset_cache.h"

namespace Game {

void AssetCache::CacheAsset(const std::string& key, LoadedAsset asset, bool preloaded) {
  if (key.empty() || !asset) return;
  Entry& entry = entries[key];
  entry.asset = std::move(asset);
  entry.preloaded |= preloaded;
  ++entry.references;
}

const LoadedAsset* AssetCache::Find(const std::string& key) const {
  const auto entry = entries.find(key);
  return entry == entries.end() ? nullptr : &entry->second.asset;
}

void AssetCache::AddReference(const std::string& key) {
  if (const auto entry = entries.find(key); entry != entries.end()) ++entry->second.references;
}

void AssetCache::ReleaseAsset(const std::string& key) {
  const auto entry = entries.find(key);
  if (entry == entries.end() || --entry->second.references > 0) return;
  entries.erase(entry);
  OnAssetReleased(key);
}

void AssetCache::ReleaseAllAssets() { entries.clear(); }

void AssetCache::ReleaseUnusedAssets() {
  std::vector<std::string> unused;
  for (const auto& [key, entry] : entries)
    if (entry.references <= 1 && !entry.preloaded) unused.push_back(key);
  for (const std::string& key : unused) ReleaseAsset(key);
}

bool AssetCache::IsPreloaded(const std::string& key) const {
  const auto entry = entries.find(key);
  return entry != entries.end() && entry->second.preloaded;
}

AddressableMemoryStats AssetCache::GetMemoryStats() const {
  AddressableMemoryStats stats;
  stats.TotalLoadedAssets = static_cast<int>(entries.size());
  for (const auto& [key, entry] : entries) {
    stats.TotalReferencedAssets += entry.references;
    stats.EstimatedMemoryUsage += entry.asset.bytes;
    ++stats.AssetCountByType[entry.asset.typeName];
  }
  return stats;
}

}  // namespace Game
