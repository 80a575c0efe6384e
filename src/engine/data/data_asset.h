#pragma once

#include "engine/data/assets.h"
#include "engine/data/record.h"

namespace Engine {

/// The values in one file under assets/data, shared and read-only. The file's "class" names the class, which has
/// its `DATA_ASSET`.
const void* FindDataAsset(const RecordType& type, std::string_view name);

/// None when there is no such file or it is of another class: `FindAsset<CharacterData>("characters/anna")`.
template <class T>
const T* FindAsset(std::string_view name) {
  return static_cast<const T*>(FindDataAsset(RecordOf<T>(), name));
}

/// Fields of type `const CharacterData*` name such a file.
template <class T>
struct Named {
  static constexpr std::string_view What = "data asset";
  static const T* Find(std::string_view name) { return FindAsset<T>(name); }
};

/// Reads every data file anew and tells all that is wrong.
std::vector<Mistake> CheckAllDataAssets();

}  // namespace Engine
