/*
 * Counts references to loaded content by key and drops an entry when its last one is given back.
 * Caching and incrementing raise the count, and the release methods lower it; a key that isn't
 * here is ignored.
 */
#include "content/asset_cache.h"

namespace Game {

void AssetCache::CacheAsset(const std::string& key, LoadedAsset asset, bool preloaded) {
  if (key.empty() || !asset) return;
  // A new entry starts at 0 references and leaves with 1; a known key gets the new asset but keeps
  // its count.
  Entry& entry = entries[key];
  entry.asset = std::move(asset);
  // Once set, the mark stays as long as the entry does.
  entry.preloaded |= preloaded;
  ++entry.references;
}

std::type_index AssetCache::TypeOf(const std::string& key) const {
  const auto entry = entries.find(key);
  return entry == entries.end() ? typeid(void) : entry->second.asset.type;
}

void AssetCache::IncrementReferenceCount(const std::string& key) {
  if (const auto entry = entries.find(key); entry != entries.end()) ++entry->second.references;
}

void AssetCache::ReleaseAsset(const std::string& key) {
  const auto entry = entries.find(key);
  if (entry == entries.end() || --entry->second.references > 0) return;
  entries.erase(entry);
  // Sent after the erase, so listeners find the key gone.
  OnAssetReleased(key);
}

void AssetCache::ReleaseAssets(const std::vector<std::string>& keys) {
  for (const std::string& key : keys) ReleaseAsset(key);
}

// Ignores the counts and sends no `OnAssetReleased`; assets still held through a shared pointer
// live on.
void AssetCache::ReleaseAllAssets() { entries.clear(); }

void AssetCache::ForceCleanup() {
  // Collected first, because releasing erases from the map that the loop walks through.
  std::vector<std::string> unused;
  for (const auto& [key, entry] : entries)
    if (entry.references <= 1 && !entry.preloaded) unused.push_back(key);
  ReleaseAssets(unused);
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

std::vector<std::string> AssetCache::Keys() const {
  std::vector<std::string> keys;
  for (const auto& [key, entry] : entries) keys.push_back(key);
  return keys;
}

}  // namespace Game
