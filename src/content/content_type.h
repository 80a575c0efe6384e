#pragma once

#include <string_view>

#include "app/app_log.h"
#include "content/asset_cache.h"
#include "engine/data/record.h"

namespace Game {

/// What a type of the catalogue is read into. It stands at namespace scope of that class's .cpp:
///   const ContentType levels("level", &ReadLevelData);
class ContentTypes {
 public:
  using Read = std::function<LoadedAsset(std::string_view)>;
  static void Add(std::string_view type, Read read);
  /// None when nobody knows the type, or the text is none of it.
  static LoadedAsset ReadAs(std::string_view type, std::string_view text);
};

template <class T>
struct ContentType {
  ContentType(std::string_view type, std::shared_ptr<const T> (*read)(std::string_view)) {
    ContentTypes::Add(type, [read](std::string_view text) { return LoadedAsset{read(text), typeid(T), {}, 0}; });
  }
};

/// Data of a class of its own: a file in assets/content whose "class" is named like here. Its key is the file's
/// name.
///   const ContentData<CauldronAddressableData> data("CauldronAddressableData");
template <class T>
struct ContentData : ContentType<T> {
  explicit ContentData(std::string_view className) : ContentType<T>(className, &Read) {}

 private:
  static std::shared_ptr<const T> Read(std::string_view text) {
    auto data = std::make_shared<T>();
    std::string error;
    Engine::FromJsonText(text, *data, &error);
    if (error.empty()) return data;
    AppLog::Error("Content can't be read: " + error, "ContentData");
    return nullptr;
  }
};

}  // namespace Game
