/*
 * Turns stored content into typed objects and puts them into the shared cache. `Read` finds the
 * catalogue entry, fetches its text and hands it to the reader registered for the entry's type.
 * `Load` adds the type check, the tracking, the events and the reference, while preloading uses
 * `Read` directly and marks what it caches.
 */
#include "content/asset_loader.h"

#include <functional>

#include "app/app_log.h"
#include "content/content_type.h"
#include "engine/data/template.h"

namespace Game {
namespace {

std::map<std::string, ContentTypes::Read, std::less<>>& Readers() {
  // Built on first use, so types can be registered even during static initialization.
  static std::map<std::string, ContentTypes::Read, std::less<>> readers;
  return readers;
}

}  // namespace

void ContentTypes::Add(std::string_view type, Read read) { Readers()[std::string(type)] = std::move(read); }

LoadedAsset ContentTypes::ReadAs(std::string_view type, std::string_view text) {
  const auto reader = Readers().find(type);
  if (reader == Readers().end()) return {};
  LoadedAsset asset = reader->second(text);
  asset.typeName = type;
  asset.bytes = static_cast<std::int64_t>(text.size());
  return asset;
}

LoadedAsset AssetLoader::Read(const std::string& key, std::string& error) const {
  const ContentEntry* entry = system.Find(key);
  const auto text = entry ? system.Read(key) : std::nullopt;
  LoadedAsset asset = text ? ContentTypes::ReadAs(entry->type, *text) : LoadedAsset();
  // Names the first step that failed: no entry, no text, or nothing made by a reader.
  if (!asset) error = !entry ? "unknown key" : !text ? "not on the device" : "no " + entry->type;
  return asset;
}

bool AssetLoader::Load(const std::string& key, std::type_index type) {
  // A cached asset of the wanted type only gains a reference: nothing is read, tracked or
  // announced.
  if (cache.TypeOf(key) == type) {
    cache.IncrementReferenceCount(key);
    return true;
  }
  tracker.Track(key, OperationType::Loading);
  std::string error;
  LoadedAsset asset = Read(key, error);
  // An asset of the wrong type fails like an unreadable one, and never reaches the cache from
  // here.
  if (asset && asset.type != type) error = "of another type";
  tracker.Complete(key, OperationType::Loading, error.empty());
  if (!error.empty()) {
    AppLog::Error("Failed to load asset " + key + ": " + error, "LoadAssetAsync");
    OnLoadingFailed(key, error);
    return false;
  }
  cache.CacheAsset(key, std::move(asset));
  OnAssetLoaded(key);
  return true;
}

Engine::Task<Engine::Ref<Engine::Object>> AssetLoader::LoadAndInstantiateAsync(std::string key,
                                                                               Engine::Ref<Engine::Object> parent,
                                                                               std::optional<Engine::Vec3> place,
                                                                               float rotation) {
  const auto tree = LoadAsset<Engine::Template>(key);
  if (!tree) co_return nullptr;
  Engine::Object& built = tree->Build(parent.Get());
  if (place) {
    built.SetPosition(*place);
    // The angle is meant for the world, so the parent's is taken off: 90 wanted under a parent at
    // 30 sets 60.
    built.SetRotation(rotation - (parent ? parent->WorldRotation() : 0));
  }
  co_return Engine::Ref(built);
}

Engine::Task<> AssetLoader::PreloadAssetsAsync(std::vector<std::string> keys) {
  for (const std::string& key : keys) {
    if (IsAssetLoaded(key)) continue;
    std::string error;
    LoadedAsset asset = Read(key, error);
    if (!asset) AppLog::Warning("Failed to preload asset " + key + ": " + error, "PreloadSingleAsset");
    // After a failed read the asset is empty, which `CacheAsset` ignores, so the loop goes on with
    // the next key.
    cache.CacheAsset(key, std::move(asset), true);
    co_await Engine::NextFrame();
  }
}

}  // namespace Game
