#pragma once

#include <string_view>

#include "content/asset_cache.h"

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

}  // namespace Game
